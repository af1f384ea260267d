import { defineConfig } from 'vite';
import { alias } from './vite.shared.ts';

/** The core; packages stay outside and are loaded from node_modules. */
export default defineConfig({
  resolve: { alias },
  build: {
    ssr: 'main/index.ts',
    outDir: 'build/main',
    copyPublicDir: false,
    target: 'node20',
    sourcemap: true,
  },
});
