/** Texts by the keys of their settings. */
export type SettingTexts = Readonly<Record<string, string>>;

interface AutosaveOptions {
  /** Answers what writes the rows when their turn comes; where they go is settled before. The write never raises. */
  save: (rows: SettingTexts) => () => Promise<{ ok: true } | { ok: false; message: string }>;
  onSaved?: (rows: SettingTexts) => void;
  onError: (message: string, rows: SettingTexts) => void;
  delayMs?: number;
}

/** Collects changes until the user pauses, and saves them one batch after another. */
export function createSettingsAutosave({ save, onSaved, onError, delayMs = 400 }: AutosaveOptions) {
  let queued: SettingTexts = {};
  /** The batches that were handed over and are not written yet. */
  const inFlight = new Set<SettingTexts>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let chain = Promise.resolve();

  /** Done when everything changed so far has been written or refused. */
  function flush(): Promise<void> {
    clearTimeout(timer);
    const rows = queued;
    if (Object.keys(rows).length === 0) return chain;
    queued = {};
    inFlight.add(rows);
    const write = save(rows);
    chain = chain.then(async () => {
      const result = await write();
      // First, so that a key that is still busy during the calls below has a newer value on its way.
      inFlight.delete(rows);
      if (result.ok) onSaved?.(rows);
      else onError(result.message, rows);
    });
    return chain;
  }

  return {
    flush,
    change(rows: SettingTexts, now: boolean): void {
      queued = { ...queued, ...rows };
      clearTimeout(timer);
      if (now) void flush();
      else timer = setTimeout(flush, delayMs);
    },
    /** Keeps what is queued until the next change or flush. */
    hold: (): void => clearTimeout(timer),
    busyKeys: (): Set<string> => new Set([queued, ...inFlight].flatMap(Object.keys)),
  };
}
