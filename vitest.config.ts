import { defineConfig } from 'vitest/config';
import { alias } from './vite.shared.ts';

export default defineConfig({
  resolve: { alias },
  test: {
    // For a machine that is busy with other things.
    testTimeout: 180_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 30_000 } },
    // A whole-program test keeps more than one core busy. The unit tests fill the gaps that the last of them leave.
    maxWorkers: '75%',
    silent: 'passed-only',
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{shared,desktop,bridge,main,renderer}/**/*.test.{ts,tsx}', 'scripts/*.test.mjs'],
          environment: 'node',
          env: { BORVIK_ISOLATED_RUN: '1', TZ: 'Asia/Karachi' },
        },
      },
      {
        extends: true,
        test: {
          name: 'program',
          include: ['tests/**/*.test.ts'],
        },
      },
    ],
  },
});
