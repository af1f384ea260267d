import { expect, test } from 'vitest';
import { buildContentSecurityPolicy, isAllowedNavigationTarget, isSafeRendererSuppliedPath } from './content-security';

const page = 'https://borvik.localhost/';
const server = 'http://localhost:5173/';

test('pages load nothing but the program itself, and the development server while there is one', () => {
  expect(buildContentSecurityPolicy(undefined)).toBe(
    "default-src 'self'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src 'self' data:; font-src 'self' data:; connect-src 'self'; object-src 'none'; frame-src 'none'; base-uri 'none'; form-action 'none'",
  );
  const development = buildContentSecurityPolicy(server);
  expect(development).toContain("script-src 'self' 'unsafe-eval' 'unsafe-inline' http://localhost:5173;");
  expect(development).toContain("connect-src 'self' http://localhost:5173 ws://localhost:5173;");
});

test.each([
  [`${page}#/sale/invoices`, undefined, true],
  [page, undefined, true],
  [`${page}other.html`, undefined, false],
  ['file:///etc/passwd', undefined, false],
  ['file:///home/user/page.html', server, false],
  ['https://borvik.localhost.example.com/', undefined, false],
  ['https://example.com/', undefined, false],
  ['no address', undefined, false],
  [`${server}#/`, server, true],
  ['http://localhost:5174/', server, false],
  [`${server}#/`, 'no address', false],
])('the window may go to %s with the server %s: %s', (target, devServer, allowed) => {
  expect(isAllowedNavigationTarget(target, page, devServer)).toBe(allowed);
});

test.each([
  ['/home/user/Documents/backup.zip', true],
  ['/opt/borvik-backups/a.zip', true],
  ['/opt/borvik', false],
  ['/opt/borvik/build/../main/index.js', false],
  ['/home/user/../../opt/borvik/x', false],
  ['Documents/backup.zip', false],
  ['/home/user/a\nb', false],
  ['', false],
  [undefined, false],
])('a path that the window names is checked: %s', (path, safe) => {
  expect(isSafeRendererSuppliedPath(path, '/opt/borvik')).toBe(safe);
});
