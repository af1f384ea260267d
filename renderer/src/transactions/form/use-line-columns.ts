import type { SettingReader } from '@shared/settings/stored-settings';
import { useMemo } from 'react';
import type { TxnLineRow } from '../amounts/line-row';
import { type TxnLineColumns, txnLineItemSettings, withSavedLineColumns } from '../kinds/line-columns';

/** The same object for as long as the same columns show, so that a key redraws only its own row. */
export function useLineColumns(txnType: number, rows: readonly TxnLineRow[], read: SettingReader): TxnLineColumns {
  const shown = JSON.stringify(withSavedLineColumns(txnLineItemSettings(txnType, read), rows));
  return useMemo(() => JSON.parse(shown), [shown]);
}
