import { sumOf } from '@shared/format/lenient-numbers';
/** The sum of each of these fields. */
export const totalsOf = <Field extends string>(
  rows: readonly Record<NoInfer<Field>, number>[],
  fields: readonly Field[],
): Record<Field, number> =>
  Object.fromEntries(fields.map((field) => [field, sumOf(rows, (row) => row[field])])) as Record<Field, number>;

/** What the map holds under the key, made and entered if it held nothing. */
export function entryOf<Key, Value>(map: Map<Key, Value>, key: Key, make: () => NoInfer<Value>): Value {
  let value = map.get(key);
  if (value === undefined) {
    value = make();
    map.set(key, value);
  }
  return value;
}
