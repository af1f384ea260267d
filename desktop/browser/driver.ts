import type { Readable, Writable } from 'node:stream';
import type { Browser } from 'puppeteer-core';
import { PipeTransport } from 'puppeteer-core/internal/node/PipeTransport.js';
// Without the library's own ways to fetch and start a browser, which take longer to load than all the rest of it.
import { connect } from 'puppeteer-core/internal/puppeteer-core-browser.js';
import type { BrowserProcess } from './process';

/** Takes up the pipe of a browser that is starting. */
export function drive({ child }: BrowserProcess): Promise<Browser> {
  const transport = new PipeTransport(child.stdio[3] as Writable, child.stdio[4] as Readable);
  // A question may stay open for hours, so no call has a time limit.
  return connect({ transport, defaultViewport: null, protocolTimeout: 0 }) as Promise<unknown> as Promise<Browser>;
}
