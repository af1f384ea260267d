import { awaitForm } from '@renderer/foundation/input/awaited-form';
import { closeOpenLists } from '@renderer/foundation/input/beside';
import { isEarly } from '@renderer/foundation/input/early-press';
import { findShortcutButton, isOverlayOpen } from '@renderer/foundation/input/open-form';
import { setFrameKeys } from '@renderer/foundation/input/road';
import { onceAlone } from '@renderer/foundation/input/scans/hear-keys';
import { leaveFieldFor } from '@renderer/foundation/page/left-field';
import { isTextEntry } from '@renderer/foundation/page/text-entry';
import { useLayoutEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { chromePlatform } from '../chrome/platform';
import { goBackOr, goForward, historyKeyFor, reloadApp } from '../history';
import { openGlobalSearch } from '../open-search';
import { formShortcutFor, isSearchKey, resolveAppShortcut } from './keys';
import { useAvailability, useRunShortcut } from './run-shortcut';

/** The keys that open screens, and those that press a button of the open form or dialog. */
export function useAppShortcuts(): void {
  const available = useAvailability();
  const run = useRunShortcut();
  const navigate = useNavigate();
  const { pathname } = useLocation();

  const takeShortcut = (event: KeyboardEvent): boolean => {
    if (event.repeat) return false;
    // Beside a form's fields, too, a capital letter may be meant to be typed.
    const isTyping = isTextEntry() || isOverlayOpen() || document.querySelector('[data-saves]') !== null;
    const target = resolveAppShortcut(event, available, isTyping);
    if (target) {
      closeOpenLists();
      if (event.altKey && target.kind === 'route') awaitForm();
      if (event.shiftKey) onceAlone(() => run(target));
      else run(target);
      return true;
    }
    const id = formShortcutFor(event);
    return id !== undefined && id !== 'CTRL_W' && pressFormButton(id);
  };

  const takeUnused = (event: KeyboardEvent): boolean => {
    if (event.repeat) return false;
    const id = formShortcutFor(event);
    const way = historyKeyFor(event, isTextEntry(), chromePlatform() === 'mac');
    if (isSearchKey(event)) openGlobalSearch();
    else if (way === 'back') goBackOr(navigate, pathname);
    else if (way === 'forward') goForward(navigate);
    else if (id === 'CTRL_W' && !isCovered()) findShortcutButton(id)?.click();
    else if (id === 'CTRL_R' && !isTextEntry() && !document.querySelector(KEEPS_PAGE)) reloadApp();
    else return false;
    return true;
  };

  useLayoutEffect(() => setFrameKeys({ takeShortcut, takeUnused }));
}

/** A form that can be previewed by the same key, or a dialog. */
const KEEPS_PAGE = '[data-shortcut="CTRL_R"], [role="dialog"]';

/** Whatever is open over the form is closed first, by its own keys. */
const isCovered = () => isOverlayOpen() || document.activeElement?.ariaExpanded === 'true';

/** Answers whether there is one. */
function pressFormButton(id: string): boolean {
  const button = findShortcutButton(id);
  if (!button) return false;
  if (button.matches('[data-saves]') && isEarly()) return true;
  closeOpenLists();
  if (!id.endsWith('TAB')) leaveFieldFor(button);
  button.click();
  return true;
}
