let isRunning = false;

/** While the book is closed, only requests that touch no company data are served. */
export const isCloseBookRunning = (): boolean => isRunning;

/** Marks the work as the closing of the book, until it ends. */
export async function runAsCloseBook<Result>(work: () => Promise<Result>): Promise<Result> {
  isRunning = true;
  try {
    return await work();
  } finally {
    isRunning = false;
  }
}
