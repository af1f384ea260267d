/** Waits until the other side has heard it: from then on it may kill. */
export const begins = () => new Promise((heard) => process.send?.('begins', heard));

/** Does the task that the last argument names, tells its result and ends the process. */
export async function runTask(tasks: Record<string, () => Promise<unknown>>): Promise<void> {
  for (const method of ['info', 'warn'] as const) console[method] = () => {};
  const result = await tasks[process.argv.at(-1)!]!();
  process.send?.({ result });
  process.exit();
}
