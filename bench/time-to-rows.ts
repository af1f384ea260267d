/** Runs in the page: goes from the home screen to the address and waits until a row with the field is drawn. */
export async function timeToRows(route: string, field: string): Promise<number> {
  const until = async (isThere: boolean) => {
    while (Boolean(document.querySelector(`[data-id] [data-field="${field}"]`)) !== isThere) {
      await new Promise(requestAnimationFrame);
    }
  };
  location.hash = '/';
  await until(false);
  await new Promise((idle) => requestIdleCallback(idle));
  const start = performance.now();
  location.hash = route;
  await until(true);
  await new Promise((drawn) => setTimeout(drawn));
  return performance.now() - start;
}
