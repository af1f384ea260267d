import { defineConfig, mergeConfig } from 'vite';
import page from './vite.config.ts';

/** The development page that shows every piece of the window; never part of the packaged program. */
export default mergeConfig(
  page,
  defineConfig({ build: { outDir: '../build/gallery', rolldownOptions: { input: 'renderer/gallery.html' } } }),
);
