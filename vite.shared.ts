import { fileURLToPath } from 'node:url';

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** The short names of the program's folders; tsconfig.json lists the same ones. */
export const alias = {
  '@shared': folder('./shared'),
  '@desktop': folder('./desktop'),
  '@bridge': folder('./bridge'),
  '@main': folder('./main'),
  '@renderer': folder('./renderer/src'),
};
