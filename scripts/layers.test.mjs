import { expect, test } from 'vitest';
import { importFault, placeFault } from './layers.mjs';

test.each([
  ['renderer/src/main.tsx', '../../main/logger', false],
  ['renderer/src/main.tsx', '@shared/../main/logger', false],
  ['renderer/src/main.tsx', 'node:fs', false],
  ['renderer/src/parties/list.test.ts', '@main/logger', false],
  ['renderer/src/foundation/forms/forms.tsx', '../../shell/history', false],
  ['renderer/src/foundation/forms/forms.tsx', '../lists/selection', false],
  ['renderer/src/shell/app.tsx', '@renderer/parties/routes', true],
  ['shared/format/html.ts', '@desktop/types', false],
  ['main/db/data-source.ts', '@main/migrations', false],
  ['main/ipc/result.ts', '@main/testing/companies', false],
  ['main/db/data-source.test.ts', '@main/testing/companies', true],
  ['main/ipc/result.ts', '../logger', true],
])('%s may import %s: %s', (file, specifier, allowed) => {
  expect(importFault(file, specifier) === undefined).toBe(allowed);
});

test('a folder in no layer is refused', () => {
  expect(placeFault('main/helpers/dates.ts')).toContain('add it to scripts/layers.mjs');
  expect(placeFault('main/logger.test.ts')).toBeUndefined();
});
