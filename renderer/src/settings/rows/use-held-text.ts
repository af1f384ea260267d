import { useState } from 'react';

/** Binds a field to a setting that is saved as it is typed; a text that is too long stays in the field and is not saved. */
export function useHeldText(value: string, longest: number | undefined, save: (text: string) => void) {
  const [tooLong, setTooLong] = useState<string>();
  return {
    value: tooLong ?? value,
    onChange({ target }: { target: { value: string } }) {
      const isTooLong = longest !== undefined && target.value.length > longest;
      setTooLong(isTooLong ? target.value : undefined);
      if (!isTooLong) save(target.value);
    },
  };
}
