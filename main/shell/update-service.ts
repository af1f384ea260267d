/*
 * Fetches a description of the newest release, checks it, downloads its installer and keeps it
 * ready until the program ends. The order is what protects the user: the fields must have the
 * right shape, the version must be newer, the signature must fit the configured key, and the
 * downloaded bytes must have the signed hash. Only after all of that does the service remember the
 * installer, and install starts nothing else. Any failure rejects the check.
 */
import { createHash, createPublicKey, type KeyObject, verify } from 'node:crypto';
import { createWriteStream, readFileSync } from 'node:fs';
import { chmod, mkdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import { userDataDir } from '@main/app-folders';
import { getAppVersion } from '@main/app-version';
import { getDesktop } from '@main/desktop';
import { logger } from '@main/logger';
import { z } from 'zod';

const FEED_TIMEOUT_MS = 30_000;

/** What the feed says of the newest release. The signature covers the other three, each on a line of its own. */
const releaseSchema = z.object({
  version: z.string().regex(/^\d+(\.\d+)*$/),
  /** An installer beside the feed's own file. */
  file: z.string().regex(/^\w[\w.-]*$/),
  sha512: z.string().regex(/^[0-9a-f]{128}$/),
  signature: z.base64(),
});
type Release = z.infer<typeof releaseSchema>;

interface Config {
  /** The address of the folder that holds `latest-<platform>-<processor>.json` and the installers. */
  url: string;
  publicKey: KeyObject;
}

/** The file holds two lines, `url: …` and `publicKey: …`, the key as Base64 of its DER form. */
function readConfig(file: string): Config {
  const text = readFileSync(file, 'utf8');
  const setting = (name: string): string => {
    const value = text.match(new RegExp(`^${name}:\\s*(\\S+)\\s*$`, 'm'))?.[1];
    if (!value) throw new Error(`${file} names no ${name}`);
    return value;
  };
  // The address gets exactly one slash at its end, because file names are simply appended to it:
  // "host/a" and "host/a//" both become "host/a/".
  return {
    url: setting('url').replace(/\/*$/, '/'),
    publicKey: createPublicKey({ key: Buffer.from(setting('publicKey'), 'base64'), format: 'der', type: 'spki' }),
  };
}

async function get(url: string, signal?: AbortSignal): Promise<Response> {
  const response = await fetch(url, { signal });
  if (!response.ok) throw new Error(`${url} answered ${response.status}`);
  return response;
}

/**
 * Numeric collation compares runs of digits as numbers, so 99.10.0 is newer than 99.9.0, which
 * plain text order would deny.
 */
function isNewer(version: string, than: string): boolean {
  return version.localeCompare(than, 'en', { numeric: true }) > 0;
}

function isSigned({ version, file, sha512, signature }: Release, publicKey: KeyObject): boolean {
  // The signer must join the same fields in the same order. The schema lets no line break into any
  // of them, so the joined text can be split in one way only.
  const signed = Buffer.from([version, file, sha512].join('\n'));
  // The null algorithm leaves the digest to the type of the key, as Ed25519 requires.
  return verify(null, signed, publicKey, Buffer.from(signature, 'base64'));
}

async function download(url: string, release: Release): Promise<string> {
  const folder = join(userDataDir(), 'updates');
  // Earlier downloads go first, so the folder holds one installer at most.
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  try {
    const target = join(folder, release.file);
    const hash = createHash('sha512');
    const { body } = await get(url + release.file);
    await pipeline(
      Readable.fromWeb(body as ReadableStream<Uint8Array>),
      async function* (chunks: AsyncIterable<Uint8Array>) {
        // The hash is taken from the chunks as they pass to the disk, so a large installer is
        // never held in memory as a whole.
        for await (const chunk of chunks) {
          hash.update(chunk);
          yield chunk;
        }
      },
      createWriteStream(target),
    );
    // The file is already written by now; a wrong hash throws into the catch below, which removes
    // the folder again.
    if (hash.digest('hex') !== release.sha512) throw new Error('the download is not what was signed');
    await chmod(target, 0o755);
    return target;
  } catch (error) {
    await rm(folder, { recursive: true, force: true });
    throw error;
  }
}

export interface UpdateService {
  /** Downloads a newer release, if there is one; rejects when anything about it is not as it should be. */
  check(): Promise<void>;
  /** Starts the installer that was downloaded, if there is one. */
  install(): void;
}

export function createUpdateService(configFile: string): UpdateService {
  const { url, publicKey } = readConfig(configFile);
  let running: Promise<void> | undefined;
  let ready: { version: string; installer: string } | undefined;

  async function check(): Promise<void> {
    const feed = await get(
      `${url}latest-${process.platform}-${process.arch}.json`,
      AbortSignal.timeout(FEED_TIMEOUT_MS),
    );
    const release = releaseSchema.parse(await feed.json());
    // Once an installer is ready, a release must be newer than that one, so repeated checks do not
    // download the same version again.
    if (!isNewer(release.version, ready?.version ?? getAppVersion())) return;
    if (!isSigned(release, publicKey)) throw new Error('the release carries no valid signature');
    logger.info(`update available: ${release.version}`);
    // The download begins by emptying the folder, so the old installer is forgotten first.
    // Otherwise install could start a file that is gone.
    ready = undefined;
    ready = { version: release.version, installer: await download(url, release) };
    logger.info(`update downloaded: ${release.version}; it installs when the app quits`);
  }

  return {
    check() {
      // Calls made during a check share its promise and its outcome; two at once would empty each
      // other's folder. It is cleared on failure too, so a later call tries afresh.
      running ??= check().finally(() => {
        running = undefined;
      });
      return running;
    },
    install() {
      if (!ready) return;
      // On macOS the file is handed to `open`; elsewhere it is run itself, which is why the
      // download was made executable.
      const command = process.platform === 'darwin' ? ['open', ready.installer] : [ready.installer];
      getDesktop()
        .startDetached(command[0]!, command.slice(1))
        .catch((error) => logger.error(error));
    },
  };
}
