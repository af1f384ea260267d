/**
 * Opens the system's dialog for one file; nothing is answered when the user cancels.
 * The text of this function is what runs, so it uses nothing from outside.
 */
export function pickFile(accept: string): Promise<File | undefined> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept });
    // Nothing else holds it while the user looks for the file.
    Object.assign(globalThis, { fileInput: input });
    input.addEventListener('change', () => resolve(input.files?.[0]));
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });
}

/** Has the browser ask where a download shall lie. */
export function startDownload(href: string, download: string): void {
  Object.assign(document.createElement('a'), { href, download }).click();
}
