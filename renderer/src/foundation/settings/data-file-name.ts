/** The name of the company file, from its path on any system. */
export const dataFileName = (path: string | null | undefined): string =>
  path ? path.split(/[\\/]/).at(-1) || path : '';
