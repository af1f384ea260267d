import { useEffect, useEffectEvent } from 'react';
import { isScreenOnItsWay } from './history-position';
import { returnToField } from './left-field';

/** Asked before the window leaves a screen: it calls `goOn` once leaving is granted, or never. */
export type LeaveGuard = (goOn: () => void) => void;

interface Entry {
  guard: LeaveGuard;
  priority: number;
}

/** In the order of registration. */
let guards: Entry[] = [];

let watcher: ((isGuarded: boolean) => void) | undefined;

function setGuards(next: Entry[]): void {
  guards = next;
  watcher?.(guards.length > 0);
}

/** Tells the listener, now and at every change, whether leaving has to be asked for. */
export function watchLeaveGuards(listener: (isGuarded: boolean) => void): void {
  watcher = listener;
  listener(guards.length > 0);
}

/** Registers a guard and answers its remover. */
export function setLeaveGuard(guard: LeaveGuard, priority = 0): () => void {
  const entry = { guard, priority };
  setGuards([...guards, entry]);
  return () => setGuards(guards.filter((other) => other !== entry));
}

const closings = new Set<() => void>();

/** Closes what lies over a page before another page comes, which may want the focus; a key can lead there meanwhile. */
export function useCloseOnLeave(close: () => void): void {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    const closing = () => closeNow();
    closings.add(closing);
    return () => void closings.delete(closing);
  }, []);
}

/** A preview that comes later has failed. */
const LONGEST_PRINT_WAIT_MS = 2000;
let isPrintAwaited = false;
let printWait: ReturnType<typeof setTimeout> | undefined;
let afterPrint: (() => void) | undefined;

/** Whoever asks for another page before a saved document is printed goes on after that: its preview prints it. */
export function awaitPrint(): void {
  isPrintAwaited = true;
}

/** It is being printed, or its preview was closed. */
export function endPrintWait(): void {
  isPrintAwaited = false;
  clearTimeout(printWait);
  if (!afterPrint) return;
  const goOn = afterPrint;
  afterPrint = undefined;
  requestLeave(goOn);
}

/** Goes on at once, or asks one guard: the highest priority, then the newest. */
export function requestLeave(goOn: () => void): void {
  if (isPrintAwaited) {
    if (!afterPrint) printWait = setTimeout(endPrintWait, LONGEST_PRINT_WAIT_MS);
    afterPrint = goOn;
    return;
  }
  const leave = () => {
    for (const close of closings) close();
    goOn();
  };
  const asked = guards.toSorted((one, other) => one.priority - other.priority).at(-1);
  // A screen that is being left already would take its question along, and what was asked for with it.
  if (asked && !isScreenOnItsWay()) asked.guard(leave);
  else leave();
}

let isAwaited = false;
let running = 0;
let saves = 0;

/** How many forms have been saved since the start. */
export const countSaves = (): number => saves;

/** The user has asked for another page while a form was being saved, so the form need not choose one. */
export const isLeaveAwaited = (): boolean => isAwaited || afterPrint !== undefined;

/** Whether a form is being saved, or the page that follows it has still to be asked for. */
export const isSaving = (): boolean => running > 0 || isLeaveAwaited();

let saveWatcher: { begun: () => void; saved: () => void; refused: () => void } | undefined;

export function watchSaves(watcher: typeof saveWatcher): void {
  saveWatcher = watcher;
}

/** For a form that tells what is to be mended first: the user goes on in it. */
export function refuseSave(): false {
  returnToField();
  saveWatcher?.refused();
  return false;
}

/**
 * Who leaves while a form is being saved goes on once it is; after a failed save he stays with what he typed. One
 * save may stand in another: a save that is held ends with the one that follows it.
 */
export async function leaveAfter(save: () => Promise<boolean>): Promise<boolean> {
  saveWatcher?.begun();
  let awaited: (() => void) | undefined;
  const remove = setLeaveGuard((goOn) => {
    awaited = goOn;
    isAwaited = true;
  });
  let isSaved = false;
  running++;
  try {
    isSaved = await save();
  } finally {
    running--;
    // What the form shows once it is saved, such as a question, goes with it.
    if (awaited) isAwaited = isSaved;
    remove();
  }
  if (!isSaved) return false;
  saves++;
  saveWatcher?.saved();
  // The form has to be drawn as saved first, or it would ask about unsaved changes.
  if (awaited)
    setTimeout(() => {
      isAwaited = false;
      requestLeave(awaited!);
    });
  return true;
}
