/** The requests that wait for something, such as a file or a printer, and may write once it has come. */
const running = new Set<Promise<unknown>>();

export function noteRunningRequest(answer: Promise<unknown>): void {
  const forget = () => running.delete(answer);
  running.add(answer);
  answer.then(forget, forget);
}

/** Waits for the requests that are running now, but no longer than this. Answers whether they have all ended. */
export function runningRequestsEnded(patienceMs: number): Promise<boolean> {
  return new Promise((answer) => {
    const timer = setTimeout(answer, patienceMs, false);
    void Promise.allSettled([...running]).then(() => {
      clearTimeout(timer);
      answer(true);
    });
  });
}
