import { defineConfig } from 'vite';
import { alias } from './vite.shared.ts';

/** The script that gives the page its way to the core: one text that stands alone. */
export default defineConfig({
  resolve: { alias },
  build: {
    outDir: 'build',
    emptyOutDir: false,
    copyPublicDir: false,
    target: 'chrome120',
    lib: { entry: 'bridge/index.ts', formats: ['iife'], name: 'bridge', fileName: () => 'bridge.js' },
  },
});
