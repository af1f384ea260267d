import { TextExchange } from '@renderer/foundation/state/text-exchange';
import { useLayoutEffect, useState } from 'react';

/** The text of a box whose value makes its way through the address. What comes back late undoes no key. */
export function useTypedText(held: string): [text: string, type: (text: string) => void] {
  const [text, setText] = useState(held);
  const [exchange] = useState(() => new TextExchange(held));
  useLayoutEffect(() => {
    if (exchange.hear(held)) setText(held);
  }, [exchange, held]);
  return [
    text,
    (typed) => {
      setText(typed);
      // Blanks alone come back as no text.
      const echo = typed.trim() && typed;
      if (echo !== exchange.last) exchange.tell(echo);
    },
  ];
}
