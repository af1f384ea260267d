import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import { inWesternScript } from '@shared/format/typed-figure';

/** A sign, a currency, a point or a group of digits: what a number may begin with. */
const BEGINNING = /^\s*[+-]?\s*(?:\p{Sc}|rs?\.?)?\s*(?:\d{1,3}(?:,\d{0,3})*)?\.?$/iu;

/**
 * Holds the save of the form around a number field while something is wrong with its text. Answers what to show of that:
 * nothing yet while the user is typing what may become a number.
 */
export function useWrongNumber(text: string, problem: string | undefined, isTyping: boolean, focus: () => void) {
  useWrongEntry(problem !== undefined, focus);
  return isTyping && BEGINNING.test(inWesternScript(text)) ? undefined : problem;
}
