import { defineConfig } from 'vitest/config';
import { alias } from './vite.shared.ts';

// Linux then hands memory to the many short-lived processes in large pages, which is quicker on a virtual machine.
process.env.GLIBC_TUNABLES ??= 'glibc.malloc.hugetlb=1';

export default defineConfig({
  resolve: { alias },
  test: {
    // For a machine that is busy with other things. A test that waits for something gives up long before.
    testTimeout: 900_000,
    hookTimeout: 900_000,
    expect: { poll: { timeout: 30_000 } },
    // A whole-program test keeps more than one core busy; more of them at once only wait for each other.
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
