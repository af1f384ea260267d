import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { alias } from './vite.shared.ts';

/** The window's page. */
export default defineConfig({
  root: 'renderer',
  base: './',
  resolve: { alias },
  plugins: [react()],
  build: {
    outDir: '../build/renderer',
    emptyOutDir: true,
    target: 'chrome120',
    // The page comes from the disk, not over a network.
    chunkSizeWarningLimit: 10_000,
  },
});
