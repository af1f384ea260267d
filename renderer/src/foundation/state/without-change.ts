type Parts = Record<string, unknown>;

const isRecord = (value: unknown): value is Parts =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** `now` without what a change has made of `before`, and with all that has happened to it since. */
export function withoutChange<Value>(now: Value, before: Value, changed: Value): Value;
export function withoutChange(now: unknown, before: unknown, changed: unknown): unknown {
  if (Object.is(now, changed)) return before;
  if (Object.is(before, changed)) return now;
  if (Array.isArray(now) && Array.isArray(before) && Array.isArray(changed) && before.length === changed.length) {
    return now.map((part, place) =>
      place < changed.length ? withoutChange(part, before[place], changed[place]) : part,
    );
  }
  if (isRecord(now) && isRecord(before) && isRecord(changed)) {
    const parts = Object.keys({ ...before, ...now }).map((name) => [
      name,
      withoutChange(now[name], before[name], changed[name]),
    ]);
    return Object.fromEntries(parts);
  }
  return now;
}
