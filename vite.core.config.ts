import { defineConfig } from 'vite';
import { alias } from './vite.shared.ts';

/** The core; packages stay outside and are loaded from node_modules. */
export default defineConfig({
  resolve: { alias },
  // Its many files load several times faster as a part of the core, and the core waits for them when it starts.
  ssr: { noExternal: ['zod'] },
  build: {
    ssr: true,
    // The scripts look for the browser before they start the program.
    rolldownOptions: { input: { index: 'main/index.ts', browser: 'desktop/browser.ts' } },
    outDir: 'build/main',
    copyPublicDir: false,
    target: 'node20',
    sourcemap: true,
  },
});
