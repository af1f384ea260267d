import Box from '@mui/material/Box';
import { font, print, rem, type } from '@renderer/theme/tokens';
import { partsByScript } from '@shared/printing/thermal/receipt-html';
import type { ReceiptRow } from '@shared/printing/thermal/v8-thermal-text';
import { useTranslation } from 'react-i18next';
import { PreviewScroller } from './preview-scroller';

interface ReceiptViewProps {
  lines: readonly string[];
  /** The styles of the lines; ignored unless there is one for each. */
  rows?: readonly ReceiptRow[];
  columns: number;
  /** In pixels; less where its place has less. */
  height?: number;
}

const RECEIPT_SX = {
  m: '0 auto',
  px: '2ch',
  py: 1.5,
  boxSizing: 'border-box',
  overflow: 'clip',
  bgcolor: print.paper,
  color: print.ink,
  outline: `1px dashed ${print.sheetOutline}`,
  fontFamily: font.mono,
  lineHeight: 1.25,
  '& bdi': { display: 'inline-block', height: '1.25em', verticalAlign: 'top', textAlign: 'left' },
} as const;

/** The width of a letter of the receipt's font, in font sizes. */
const LETTER_WIDTH = 0.61;

/** Smaller type where the lines would not fit. */
const fittingFontSize = (letters: number) => `min(${rem(type.caption.size)}, 100cqw / ${letters * LETTER_WIDTH})`;

/** A receipt as its printer will set it. */
export function ReceiptView({ lines, rows, columns, height = 560 }: ReceiptViewProps) {
  const { t } = useTranslation('printing');
  const styles = rows?.length === lines.length ? rows : [];
  return (
    <PreviewScroller label={t('preview.receipt')} height={height}>
      <Box
        component="pre"
        role="document"
        sx={{ ...RECEIPT_SX, width: `${columns + 4}ch`, fontSize: fittingFontSize(columns + 4) }}
      >
        {lines.map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a line is nothing but its place
          <ReceiptLine key={index} line={line} row={styles[index]} isLast={index === lines.length - 1} />
        ))}
      </Box>
    </PreviewScroller>
  );
}

function ReceiptLine({ line, row, isLast }: { line: string; row?: ReceiptRow; isLast: boolean }) {
  if (row?.style === 'large') {
    const align = row.align ?? 'left';
    return (
      <b style={{ display: 'block', textAlign: align, transform: 'scaleX(2)', transformOrigin: align }}>{row.text}</b>
    );
  }
  const text = partsByScript(line).map((part, index) =>
    index % 2 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a part is nothing but its place
      <bdi key={index} style={{ minWidth: `${part.length}ch` }}>
        {part}
      </bdi>
    ) : (
      part
    ),
  );
  if (!isLast) text.push('\n');
  return row?.style === 'bold' ? <b>{text}</b> : text;
}
