/**
 * Opens the system's dialog for one file; answers nothing on cancel. This function is injected as text, so it must not
 * use anything outside itself.
 */
export function pickFile(accept: string): Promise<File | undefined> {
  return new Promise((resolve) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept });
    // Keeps the input from being garbage-collected while the dialog is open.
    Object.assign(globalThis, { fileInput: input });
    input.addEventListener('change', () => resolve(input.files?.[0]));
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });
}

/** Starts a download, which makes the browser ask where to save it. */
export function startDownload(href: string, download: string): void {
  Object.assign(document.createElement('a'), { href, download }).click();
}
