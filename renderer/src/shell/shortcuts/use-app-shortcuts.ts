import { awaitForm } from '@renderer/foundation/input/awaited-form';
import { closeOpenLists, press } from '@renderer/foundation/input/beside';
import { findShortcutButton, isOverlayOpen, isShortcutTaken, topDialog } from '@renderer/foundation/input/open-form';
import { setFrameKeys } from '@renderer/foundation/input/road';
import { onceAlone } from '@renderer/foundation/input/scans/hear-keys';
import { afterScans } from '@renderer/foundation/input/scans/scan-places';
import { isUnseen } from '@renderer/foundation/input/second-press';
import { leaveFieldFor } from '@renderer/foundation/page/left-field';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { useLayoutEffect } from 'react';
import { flushSync } from 'react-dom';
import { useLocation, useNavigate } from 'react-router';
import { chromePlatform } from '../chrome/platform';
import { goBackOr, goForward, historyKeyFor, reloadApp } from '../history';
import { openGlobalSearch } from '../open-search';
import type { ShortcutTarget } from './bindings';
import { formShortcutFor, isSearchKey, resolveAppShortcut } from './keys';
import { useAvailability, useRunShortcut } from './run-shortcut';

const SHORTCUTS_PAGE: ShortcutTarget = { kind: 'route', route: '/shortcuts' };

/** Where a capital letter is typed, or may be meant to be, and leads to no other screen. */
const isInForm = (focused = document.activeElement): boolean =>
  isOverlayOpen() ||
  isTextEntry(focused) ||
  focused?.role === 'combobox' ||
  Boolean(focused?.closest('main')?.querySelector('[data-saves]'));

/** The keys that open screens, and those that press a button of the open form or dialog. */
export function useAppShortcuts(): void {
  const available = useAvailability();
  const run = useRunShortcut();
  const navigate = useNavigate();
  const { pathname } = useLocation();

  const takeShortcut = (event: KeyboardEvent): boolean => {
    if (event.repeat) return false;
    const target = event.key === 'F12' ? SHORTCUTS_PAGE : resolveAppShortcut(event, available, isInForm());
    if (target) {
      closeOpen();
      if (event.altKey && target.kind === 'route') awaitForm();
      if (event.shiftKey) onceAlone(() => run(target));
      else run(target);
      return true;
    }
    const id = formShortcutFor(event);
    if (!id || id === 'CTRL_W') return false;
    const press = () => pressFormButton(id);
    if (!afterScans(press)) return press();
    awaitForm();
    return true;
  };

  const takeUnused = (event: KeyboardEvent): boolean => {
    if (isSearchKey(event)) {
      closeOpen();
      openGlobalSearch();
      return true;
    }
    if (event.repeat) return false;
    const way = historyKeyFor(event, isTextEntry(), chromePlatform() === 'mac');
    if (way === 'back') goBackOr(navigate, pathname);
    if (way === 'forward') goForward(navigate);
    return way !== undefined || (formShortcutFor(event) === 'CTRL_W' && closeForm());
  };

  useLayoutEffect(() => setFrameKeys({ takeShortcut, takeUnused }));
}

/** Escape and Ctrl+W first belong to whatever is open over the form. */
function closeForm(): boolean {
  if (isOverlayOpen() || document.activeElement?.ariaExpanded === 'true') return false;
  const button = findShortcutButton('CTRL_W');
  if (button) closeOpen();
  button?.click();
  return button !== undefined;
}

/** Answers whether the key had something to do. */
function pressFormButton(id: string): boolean {
  const button = findShortcutButton(id);
  if (button) {
    if (button.matches('[data-saves]') && isUnseen()) return true;
    closeOpen();
    if (!id.endsWith('TAB')) leaveFieldFor(button);
    button.click();
    return true;
  }
  if (id !== 'CTRL_R' || topDialog() || isShortcutTaken(id) || isTextEntry()) return false;
  reloadApp();
  return true;
}

/** A list, a note or a calendar that stayed open would take what is typed next, and cover a question. */
function closeOpen(): void {
  closeOpenLists();
  const focused = document.activeElement as HTMLElement | null;
  if (focused?.closest('.MuiPickerPopper-root')) flushSync(() => press(focused, 'Escape'));
}
