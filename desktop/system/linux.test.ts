import { chmodSync, existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { DesktopOptions } from '../types';
import { systemServices } from '.';

describe.runIf(process.platform === 'linux')('on Linux', () => {
  let folder: string;
  const opened = () => readFileSync(join(folder, 'opened'), 'utf8');

  beforeEach(() => {
    folder = mkdtempSync(join(tmpdir(), 'borvik-system-'));
    vi.stubEnv('XDG_CONFIG_HOME', folder);
    vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
    writeFileSync(
      join(folder, 'xdg-open'),
      `#!/bin/sh\nprintf %s "$1" > "${folder}/opened"\nsleep \${XDG_OPEN_TRIES:-0}\nexit $XDG_OPEN_RESULT\n`,
    );
    chmodSync(join(folder, 'xdg-open'), 0o755);
  });

  afterEach(() => {
    vi.unstubAllEnvs();
    rmSync(folder, { recursive: true, force: true });
  });

  const services = systemServices({ name: 'Borvik', appId: 'borvik', icon: '/icon.png' } as DesktopOptions);

  it('starts the program at login until that is switched off', async () => {
    const entry = join(folder, 'autostart', 'borvik.desktop');
    await services.setStartAtLogin(true, ['--hidden', '100% "$HOME" \\']);
    expect(readFileSync(entry, 'utf8')).toContain(
      `Exec="${process.execPath}" "${process.argv[1]}" "--hidden" "100%% \\\\"\\\\$HOME\\\\" \\\\\\\\"\n`,
    );
    await services.setStartAtLogin(false, []);
    await services.setStartAtLogin(false, []);
    expect(existsSync(entry)).toBe(false);
  });

  it('hands links and files to the system as they are', async () => {
    await services.openExternal('mailto:a@b.example?subject=$(id);%20x');
    expect(opened()).toBe('mailto:a@b.example?subject=$(id);%20x');
    await services.openPath('/tmp/bill; rm 1.pdf');
    expect(opened()).toBe('/tmp/bill; rm 1.pdf');

    vi.stubEnv('XDG_OPEN_RESULT', '3');
    await expect(services.openPath('/tmp/x')).rejects.toThrow('no program');
    vi.stubEnv('XDG_OPEN_TRIES', '3.5');
    await expect(services.openExternal('mailto:a@b.example')).rejects.toThrow('no program');
  });

  it.each(['file:///etc/passwd', 'javascript:alert(1)', 'ms-settings:', '/bin/sh'])(
    'refuses %s as a link',
    async (url) => {
      await expect(services.openExternal(url)).rejects.toThrow();
      expect(existsSync(join(folder, 'opened'))).toBe(false);
    },
  );
});
