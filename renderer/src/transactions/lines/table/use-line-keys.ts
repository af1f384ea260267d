import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { type KeyboardEvent, useRef } from 'react';
import type { TxnLineRow } from '../../amounts/line-row';
import { itemByCode, offeredItems } from '../item-picker/item-search';
import { BAR_CODE_MIN_LENGTH, runningBurst, SCAN_INITIAL, withKey } from '../item-picker/scan-keys';
import type { Rows } from '../rules/grid-rows';
import type { GridScope } from '../use-line-grid';
import { lineIndexOf } from './use-cell-focus';

interface LineKeysOptions {
  rows: Rows;
  scope: GridScope;
  focusCell: (index: number, cell: string) => void;
  onScan: (item: ItemOption) => void;
}

/** What the keys do in a line, after its cell has had them. */
export function useLineKeys({ rows, scope, focusCell, onScan }: LineKeysOptions) {
  const burst = useRef<{ buffer: typeof SCAN_INITIAL; lineBefore?: TxnLineRow }>({ buffer: SCAN_INITIAL });

  /** After a pick the focus is in the quantity. A code scanned there is the next item, not millions of this one. */
  function scannedIntoNumber({ key, timeStamp }: KeyboardEvent, row: TxnLineRow): boolean {
    const text = runningBurst(burst.current.buffer, timeStamp);
    const lineBefore = (text && burst.current.lineBefore) || row;
    burst.current = { buffer: withKey(burst.current.buffer, key, timeStamp), lineBefore };
    const item =
      key === 'Enter' && text.length >= BAR_CODE_MIN_LENGTH && itemByCode(offeredItems(scope.items).options, text);
    if (!item) return false;
    scope.editor.change(lineBefore.id, () => lineBefore);
    onScan(item);
    return true;
  }

  return (event: KeyboardEvent) => {
    const index = lineIndexOf(event.target);
    const row = index !== null && rows[index];
    if (!row || event.ctrlKey || event.metaKey || event.altKey || event.nativeEvent.isComposing) return;
    const target = event.target as HTMLElement;
    if (target.inputMode !== 'decimal') burst.current = { buffer: SCAN_INITIAL };
    else if (scope.scanningOn && scannedIntoNumber(event, row)) return;
    if (!scope.quickEntry && endsLine(event)) focusCell(index + 1, 'item');
  };
}

/** Whether the key asks for the item of the next line. */
export function endsLine(event: KeyboardEvent): boolean {
  const target = event.target as HTMLElement;
  // Whoever tabs past the last figure and types on means the next item; a blank in its name would remove this line.
  const typesOnButton = target.matches('.icon-button') && /^\S$/.test(event.key);
  const ends = event.key === 'Enter' && target.matches('input, [role="combobox"]');
  if (ends) event.preventDefault();
  return ends || typesOnButton;
}
