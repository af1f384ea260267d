import Box from '@mui/material/Box';
import { print } from '@renderer/theme/tokens';
import { fitOnSheet } from '@shared/printing/fit-on-sheet';
import { type PageSpec, PX_PER_MM, pageMm } from '@shared/printing/page';
import { useLayoutEffect, useRef, useState } from 'react';
import { PreviewScroller } from './preview-scroller';

/** Pixels that stay free beside a page that is shrunk to fit. */
const ALLOWANCE = 24;

interface DocumentPageProps {
  html: string;
  page: PageSpec;
  frameId?: string;
  title: string;
  /** In pixels; less where its place has less. */
  height?: number;
  /** Called whenever a document has been drawn. */
  onLoad?: () => void;
}

/** As on paper, once it is fitted on its sheet; never less than one page. */
function heightOfDocument(frame: HTMLIFrameElement, pageHeight: number): number {
  // A document is at least as high as its frame, which may still have the height of a longer one.
  const before = frame.style.height;
  frame.style.height = `${pageHeight}px`;
  if (frame.contentDocument?.body) fitOnSheet(frame.contentDocument);
  const height = frame.contentDocument?.documentElement?.scrollHeight ?? 0;
  frame.style.height = before;
  return Math.max(pageHeight, height);
}

/** The mouse's back and forward buttons come after the three others. */
const isSideButton = ({ button }: MouseEvent) => button > 2;

/** What happens on the page goes to its frame; the window must still get its shortcuts, and show its own menu. */
function passOn(frame: HTMLIFrameElement): void {
  const page = frame.contentDocument;
  page?.addEventListener('keydown', (event) => {
    if (!frame.dispatchEvent(new KeyboardEvent('keydown', event))) event.preventDefault();
  });
  // The browser itself would go back without asking about a document that is not saved.
  page?.addEventListener('mouseup', (event) => {
    if (isSideButton(event) && !frame.dispatchEvent(new MouseEvent('mouseup', event))) event.preventDefault();
  });
  page?.addEventListener('contextmenu', (event) => {
    const { left, top, width } = frame.getBoundingClientRect();
    const scale = width / frame.offsetWidth;
    const click = new MouseEvent('contextmenu', {
      bubbles: true,
      cancelable: true,
      button: event.button,
      clientX: left + event.clientX * scale,
      clientY: top + event.clientY * scale,
    });
    if (!frame.dispatchEvent(click)) event.preventDefault();
  });
}

/** A rendered document as a sheet of paper, shrunk to the room there is. No script runs in it. */
export function DocumentPage({ html, page, frameId, title, height = 800, onLoad }: DocumentPageProps) {
  const size = pageMm(page);
  const pageWidth = Math.round(size.width * PX_PER_MM);
  const pageHeight = Math.round(size.height * PX_PER_MM);
  const view = useRef<HTMLDivElement>(null);
  const frame = useRef<HTMLIFrameElement>(null);
  const [available, setAvailable] = useState(0);
  const [contentHeight, setContentHeight] = useState(pageHeight);

  useLayoutEffect(() => {
    // Also tells when a tab comes into sight again, whose page could not be measured while it was hidden.
    const observer = new ResizeObserver(() => {
      if (!view.current || !frame.current) return;
      setAvailable(view.current.clientWidth);
      setContentHeight(heightOfDocument(frame.current, pageHeight));
    });
    setAvailable(view.current!.clientWidth);
    observer.observe(view.current!);
    return () => observer.disconnect();
  }, [pageHeight]);

  function loaded(frame: HTMLIFrameElement): void {
    // A frame begins with an empty document of its own.
    if (!html || frame.contentDocument?.URL === 'about:blank') return;
    setContentHeight(heightOfDocument(frame, pageHeight));
    passOn(frame);
    onLoad?.();
  }

  const scale = available > ALLOWANCE ? Math.min(1, (available - ALLOWANCE) / pageWidth) : 1;
  return (
    <PreviewScroller ref={view} label={title} height={height}>
      <Box
        style={{ width: pageWidth * scale, height: contentHeight * scale }}
        sx={{ mx: 'auto', overflow: 'clip', boxShadow: 2 }}
      >
        <iframe
          ref={frame}
          id={frameId}
          title={title}
          srcDoc={html}
          sandbox="allow-same-origin"
          scrolling="no"
          tabIndex={-1}
          onLoad={({ currentTarget }) => loaded(currentTarget)}
          style={{
            display: 'block',
            width: pageWidth,
            height: contentHeight,
            border: 0,
            background: print.paper,
            colorScheme: 'light',
            transform: `scale(${scale})`,
            transformOrigin: 'top left',
          }}
        />
      </Box>
    </PreviewScroller>
  );
}
