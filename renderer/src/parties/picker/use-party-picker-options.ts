import { borvik } from '@renderer/bridge';
import { useCallback, useEffect, useState } from 'react';
import { type PartyOption, toPartyOptions, withParty } from './party-options';

/** The parties of one screen, read once and handed to its pickers. */
export function usePartyPickerOptions() {
  const [parties, setParties] = useState<PartyOption[]>([]);

  useEffect(() => {
    let isOpen = true;
    borvik.db.PARTIES_GET_LIST().then(
      (answer) => isOpen && setParties((added) => added.reduce(withParty, toPartyOptions(answer))),
      (error) => console.error('Failed to load parties', error),
    );
    return () => {
      isOpen = false;
    };
  }, []);

  const addParty = useCallback((party: PartyOption) => setParties((listed) => withParty(listed, party)), []);
  return { parties, addParty };
}
