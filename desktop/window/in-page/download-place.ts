/** What an extension sees of the browser's downloads, as far as it is used here. */
declare const chrome: {
  downloads: {
    onChanged: { addListener(listener: (change: { id: number; state?: object }) => void): void };
    search(query: { id: number }): Promise<{ filename: string }[]>;
  };
};

/**
 * Has `place` become where the user wants the next refused download to lie; an empty text when he cancels.
 * Runs in an extension, and its text is what runs, so it uses nothing from outside.
 */
export function followDownload(): void {
  const place = new Promise<string>((resolve) => {
    chrome.downloads.onChanged.addListener(async ({ id, state }) => {
      // It changes once, when the user has answered.
      if (!state) return;
      const [download] = await chrome.downloads.search({ id });
      resolve(download!.filename);
    });
  });
  Object.assign(globalThis, { place });
}
