import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { alias } from './vite.shared.ts';

/** The window's page. */
export default defineConfig({
  root: 'renderer',
  base: './',
  resolve: { alias },
  plugins: [react()],
  build: { outDir: '../build/renderer', emptyOutDir: true, target: 'chrome120' },
});
