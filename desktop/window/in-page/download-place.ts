/** What an extension sees of the browser's downloads, as far as it is used here. */
declare const chrome:
  | {
      downloads: {
        onChanged: { addListener(listener: (change: { id: number; state?: object }) => void): void };
        search(query: { id: number }): Promise<{ filename: string }[]>;
      };
    }
  | undefined;

/**
 * Sets `place` to the path that the user picks for the next refused download, or to an empty text on cancel. This
 * function is injected into an extension as text, so it must not use anything outside itself.
 */
export async function followDownload(): Promise<void> {
  // A browser that is busy can take orders for an extension before it has given it this.
  while (typeof chrome === 'undefined') await new Promise((again) => setTimeout(again, 10));
  const { downloads } = chrome;
  const place = new Promise<string>((resolve) => {
    downloads.onChanged.addListener(async ({ id, state }) => {
      // It changes once, when the user has answered.
      if (!state) return;
      const [download] = await downloads.search({ id });
      resolve(download!.filename);
    });
  });
  Object.assign(globalThis, { place });
}
