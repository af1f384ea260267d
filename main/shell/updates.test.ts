/*
 * Runs the real update service against a small local server that plays the feed and the
 * installer's host, with signing keys made afresh for the run. Each test sets the shared `feed`
 * before it checks, and the server reads that variable at each request. The desktop is a fake, so
 * a started installer shows only as a recorded call. The last test replaces the service as well
 * and looks just at what checkForUpdates answers.
 */
import { createHash, generateKeyPairSync, type KeyObject, sign } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { createUpdateService } from './update-service';
import { checkForUpdates } from './updates';

const folder = ownDataFolder();
const configFile = join(folder, 'app-update.yml');
const ours = generateKeyPairSync('ed25519');
const installer = 'the new program';
let feed = {};

/**
 * Builds a correctly signed feed entry; the hash is always that of the genuine installer, whatever
 * the file is called. The signed text has to be joined just as the service joins it.
 */
function release(version: string, key: KeyObject = ours.privateKey, file = `borvik-${version}.run`) {
  const sha512 = createHash('sha512').update(installer).digest('hex');
  const signature = sign(null, Buffer.from([version, file, sha512].join('\n')), key).toString('base64');
  return { version, file, sha512, signature };
}

const server = createServer((request, response) => {
  if (request.url === `/latest-${process.platform}-${process.arch}.json`) response.end(JSON.stringify(feed));
  else if (request.url?.includes('tampered')) response.end('something else');
  else response.end(installer);
});

beforeAll(async () => {
  // Port 0 lets the system choose a free one, which is why the configuration can be written only
  // after the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const key = ours.publicKey.export({ type: 'spki', format: 'der' }).toString('base64');
  // The address is written without a slash at its end, so the tests also rely on the service
  // adding it.
  writeFileSync(configFile, `url: http://127.0.0.1:${(server.address() as AddressInfo).port}\npublicKey: ${key}\n`);
});
afterAll(() => void server.close());

test('a signed newer release is downloaded and started when the program ends', async () => {
  const { startDetached } = startFakeDesktop();
  const updates = createUpdateService(configFile);
  feed = release('99.10.0');
  // The second call comes while the first is still running and has to join it rather than start a
  // download of its own.
  await Promise.all([updates.check(), updates.check()]);
  updates.install();
  const downloaded = join(folder, 'updates', 'borvik-99.10.0.run');
  expect(readFileSync(downloaded, 'utf8')).toBe(installer);
  // Command and arguments are flattened together because the path is an argument of `open` on
  // macOS and the command itself elsewhere.
  expect(startDetached.mock.lastCall!.flat()).toContain(downloaded);
});

const stranger = generateKeyPairSync('ed25519').privateKey;
// Each case is stopped at a different step: the first two by the signature, the third by the hash
// after its download, the last by the schema's pattern for `file`, before anything is fetched. The
// second keeps a genuine signature made for 99.0.0 but claims 99.1.0.
test.each([
  ['signed by a stranger', () => release('99.0.0', stranger), /no valid signature/],
  ['an old release under a new number', () => ({ ...release('99.0.0'), version: '99.1.0' }), /no valid signature/],
  ['another file than was signed', () => release('99.0.0', ours.privateKey, 'tampered.run'), /not what was signed/],
  ['a file outside its folder', () => release('99.0.0', ours.privateKey, '../../x.run'), /file/],
])('nothing is installed of %s', async (_, offered, reason) => {
  const { startDetached } = startFakeDesktop();
  const updates = createUpdateService(configFile);
  feed = offered();
  await expect(updates.check()).rejects.toThrow(reason);
  updates.install();
  expect(startDetached).not.toHaveBeenCalled();
  // The download with the wrong hash did reach the disk, so this shows that it was removed again.
  expect(existsSync(join(folder, 'updates', 'tampered.run'))).toBe(false);
});

test('a release that is not newer is left alone', async () => {
  const { startDetached } = startFakeDesktop();
  const updates = createUpdateService(configFile);
  // This holds only while the program's own version under test is at least 9.4.10.
  feed = release('9.4.10');
  await updates.check();
  updates.install();
  expect(startDetached).not.toHaveBeenCalled();
});

test('a check answers at once how it stands', async () => {
  const check = vi.fn(async () => {});
  const loadService = vi.fn(async () => ({ check, install: () => {} }));
  expect(await checkForUpdates({ isPackaged: false, configFile, loadService })).toBe('unavailable');
  expect(await checkForUpdates({ isPackaged: true, configFile: `${configFile}.none`, loadService })).toBe(
    'unavailable',
  );
  // Without packaging or without a configuration file, the service must not even be loaded.
  expect(loadService).not.toHaveBeenCalled();
  expect(await checkForUpdates({ isPackaged: true, configFile, loadService })).toBe('checking');
  // Fails the next load only. A service that cannot be set up answers 'failed', while a check that
  // fails later is just logged.
  loadService.mockRejectedValueOnce(new Error('broken configuration'));
  expect(await checkForUpdates({ isPackaged: true, configFile, loadService })).toBe('failed');
});
