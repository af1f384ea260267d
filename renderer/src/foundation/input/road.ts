import { watchSaves } from '@renderer/foundation/page/leave-guards';
import { noteAct } from '@renderer/foundation/page/toast-queue';
import { takeUnseenUndo } from '@renderer/foundation/page/undo';
import { noteTab } from '@renderer/foundation/page/way-back';
import { isAppLocked } from '@renderer/foundation/rights/lock-state';
import { noteRelease } from '@renderer/foundation/state/once-released';
import { noteText } from '@renderer/foundation/state/taken-back';
import {
  awaitFormBehind,
  awaitNextForm,
  awaitNoForm,
  keepClick,
  keepComposed,
  keepForForm,
  keepLetter,
} from './awaited-form';
import { closeBeside, holdOpening, noteInList } from './beside';
import { noteSaved, takeEarlyClick, takeEarlyKey } from './early-press';
import { noteAlt, takeLoneAlt } from './lone-alt';
import { takePastedSigns } from './pasted-text';
import { noteMouse, takeScan } from './scans/hear-keys';
import { noteScroll, takeScrollBar } from './scrolling';

/**
 * Hears an event, and answers true when it has taken it: then nobody behind it hears it. What is called "note" only looks.
 * "written" takes a key whose letter the browser has still to tell.
 */
type Step<Event> = (event: Event) => unknown;
type Road = { readonly [Type in keyof WindowEventMap]?: readonly Step<WindowEventMap[Type]>[] };

/** The way of what the user does, from the window to the control that it is for. Nobody else listens to the window. */
const TO_CONTROL: Road = {
  keydown: [
    noteAlt,
    // What is typed for a form that is not ready yet comes once more when it is.
    (event) => keepForForm(event, frame !== undefined && !isAppLocked()),
    // A code is no text, and its Enter presses nothing.
    inFrame(takeScan),
    takeEarlyKey,
    noteAct,
    inFrame((event) => frame?.takeShortcut(event)),
    noteInList,
    noteTab,
  ],
  keypress: [keepLetter],
  compositionstart: [keepComposed],
  compositionend: [keepComposed],
  keyup: [takeLoneAlt],
  beforeinput: [takeUnseenUndo, noteText, takePastedSigns],
  pointerdown: [noteMouse, holdOpening],
  pointerup: [noteRelease],
  pointercancel: [noteRelease],
  mousedown: [takeScrollBar, keepClick, noteAlt, takeEarlyClick, noteAct, closeBeside],
  // The mouse events of a finger come after it has left the screen.
  mouseup: [noteRelease],
  click: [keepClick, takeEarlyClick, closeBeside, awaitNextForm],
  dblclick: [takeEarlyClick],
  // The release of the button goes to the menu.
  contextmenu: [noteRelease, keepClick],
  wheel: [noteScroll],
  blur: [noteAlt],
};

/** And on from there, if neither that control nor its form has used it. */
const FROM_CONTROL: Road = {
  keydown: [inFrame((event) => !event.defaultPrevented && frame?.takeUnused(event))],
};

/** The keys of the application's frame; each answers whether it has used the key. */
interface FrameKeys {
  takeShortcut: (event: KeyboardEvent) => boolean;
  /** Hears what the control with the focus has left alone. */
  takeUnused: (event: KeyboardEvent) => boolean;
}

let frame: FrameKeys | undefined;

/** Answers the function that takes them away. */
export function setFrameKeys(keys: FrameKeys): () => void {
  frame = keys;
  return () => {
    frame = undefined;
  };
}

/** Before the sign-in, and while the application is locked, there is no form to open, and none to scan for. */
function inFrame(step: Step<KeyboardEvent>): Step<KeyboardEvent> {
  return (event) => frame && !isAppLocked() && step(event);
}

function open(road: Road, place: Window | Document, isEarly: boolean): void {
  for (const [type, steps] of Object.entries(road)) {
    place.addEventListener(
      type,
      (event) => {
        for (const step of steps as readonly Step<Event>[]) {
          const taken = step(event);
          if (taken !== true && taken !== 'written') continue;
          if (taken === true) event.preventDefault();
          event.stopImmediatePropagation();
          return;
        }
      },
      isEarly,
    );
  }
}

export function openRoad(): void {
  open(TO_CONTROL, window, true);
  // On the document, which hears a key before the window, where the desktop cancels unhandled browser keys.
  open(FROM_CONTROL, document, false);
  watchSaves({ begun: awaitFormBehind, saved: noteSaved, refused: awaitNoForm });
}
