let last: Promise<unknown> = Promise.resolve();

/**
 * Party writes run one after another, so that nobody takes a name between the check and the row of somebody else. A
 * write that fails holds up none of those behind it.
 */
export function withPartyWriteLock<Result>(work: () => Result | Promise<Result>): Promise<Result> {
  const turn = last.then(work);
  last = turn.catch(() => undefined);
  return turn;
}
