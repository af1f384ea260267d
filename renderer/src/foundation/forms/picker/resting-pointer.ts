import type { MouseEvent } from 'react';

/** A palm on the touchpad, or a shaken table, moves the pointer no further. */
const TREMBLE_PX = 24;
/** For so long after a key the palm still lies there, and the pointer may even jump. */
const TYPING_MS = 500;

/** Tells a hand that points at a row from a pointer that only lies over the list while somebody types. */
export function restingPointer() {
  let keyAt = Number.NEGATIVE_INFINITY;
  let place: { x: number; y: number } | undefined;
  let isMoved = false;
  return {
    /** From a key on, or from the list's end, until a hand moves it again. */
    rests(pressedAt = Number.NEGATIVE_INFINITY) {
      keyAt = pressedAt;
      place = undefined;
      isMoved = false;
    },
    pointsAtRow({ clientX: x, clientY: y, timeStamp }: Pick<MouseEvent, 'clientX' | 'clientY' | 'timeStamp'>): boolean {
      if (!place || timeStamp - keyAt < TYPING_MS) place = { x, y };
      isMoved ||= Math.hypot(x - place.x, y - place.y) > TREMBLE_PX;
      return isMoved;
    },
  };
}
