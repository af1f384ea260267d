import { expect, test } from 'vitest';
import { backup } from './backup-service';

const SHELL = '30.0.0';

test.each([
  [' 9.5.0 ', '1.0.0', '2.0.0', '9.5.0'],
  ['', '1.0.0', '2.0.0', '1.0.0'],
  ['', SHELL, '2.0.0', '2.0.0'],
  ['', SHELL, undefined, SHELL],
  [' ', undefined, undefined, '0.0.0'],
])('build %j, application %s and package %s give version %s', (build, app, inPackage, picked) => {
  expect(backup.pickAppVersion(build, app, SHELL, () => inPackage)).toBe(picked);
});
