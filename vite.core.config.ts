import { defineConfig } from 'vite';
import { alias } from './vite.shared.ts';

/** The core. Only what is native, or needed late if at all, is loaded from node_modules. */
export default defineConfig({
  resolve: { alias },
  // The core waits for its packages when it starts; their many files load faster as a part of it.
  ssr: { noExternal: true, external: ['better-sqlite3', 'dbus-native', 'exceljs'] },
  build: {
    ssr: true,
    rolldownOptions: { input: { index: 'main/index.ts' } },
    outDir: 'build/main',
    copyPublicDir: false,
    target: 'node20',
    sourcemap: true,
  },
});
