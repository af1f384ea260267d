/** Adds one figure to the table; `aim` is what it should stay under. */
export type Report = (name: string, milliseconds: number, aim?: number) => void;

/** What a file of this folder exports: it measures and reports its figures. */
export type Benchmark = (report: Report) => Promise<void>;

export async function milliseconds(work: () => unknown): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** The best of some runs: what the program needs, without what else the machine was doing. */
export async function best(work: () => unknown, runs = 5): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < runs; run++) times.push(await milliseconds(work));
  return Math.min(...times);
}
