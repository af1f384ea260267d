/** Works out what belongs to an object when it is first asked for, and keeps that as long as the object. */
export function onceForEach<Key extends object, Value extends object | string>(make: (key: Key) => Value) {
  const made = new WeakMap<Key, Value>();
  return (key: Key): Value => {
    const value = made.get(key) ?? make(key);
    made.set(key, value);
    return value;
  };
}
