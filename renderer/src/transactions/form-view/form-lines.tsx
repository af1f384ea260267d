/*
 * Connects the form model to the line grid: rows, catalogs and settings go down as props, and what
 * the grid reports comes back as patches to the draft. Objects and callbacks made here are
 * memoised, so their identity changes only with what they are made from. Column switches take
 * another way: they are saved as settings, and the grid sees them through `read`.
 */
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { isOne } from '@shared/settings/stored-settings';
import { useCallback, useMemo } from 'react';
import type { TxnLineRow } from '../amounts/line-row';
import { addsBackOld } from '../form/save-rules';
import type { TxnFormModel } from '../form/use-txn-form';
import { isSale } from '../kinds/form-kinds';
import { TXN_FORM_SETTING_KEYS as KEYS, quickEntryOn } from '../kinds/setting-keys';
import { SaleLineItemGrid } from '../lines/sale-line-item-grid';
import { unitList } from '../lookups/lookups';
import { saveFormSetting } from '../side-dialogs/save-form-setting';

/**
 * Ties each optional column to the setting that stores it. The names must match those of
 * `extraColumns` below, as the grid hands one of them back when a column is switched.
 */
const EXTRA_COLUMN_KEYS = { itemCode: KEYS.showItemCode, category: KEYS.showItemCategory, hsn: KEYS.showItemHsn };

/**
 * Stands outside the component, so the grid gets the same function at each render. Nothing here
 * waits for the write.
 */
const toggleExtraColumn = (column: keyof typeof EXTRA_COLUMN_KEYS, on: boolean) =>
  void saveFormSetting(EXTRA_COLUMN_KEYS[column], on);

interface FormLinesProps {
  form: TxnFormModel;
  isSaving: boolean;
  onMoreSettings: () => void;
}

/** Hands the line grid what it needs of the form, each in an object that lasts. */
export function FormLines({ form, isSaving, onMoreSettings }: FormLinesProps) {
  // `editId` is undefined for a new document. For the serials it comes first, then the converted
  // source, then the returned document: with an `editId` of 12 and a source of 7, the grid gets
  // 12.
  const { draft, change, read, editId } = form;
  const { prefill } = draft;
  // A duplicate has a `prefill` as well, but only a conversion passes its source on.
  const convertFrom = useMemo(
    () => (prefill?.mode === 'convert' ? { txnId: prefill.sourceId, txnType: prefill.sourceType } : undefined),
    [prefill],
  );
  const extraColumns = useMemo(
    () => ({
      itemCode: isOne(read, KEYS.showItemCode),
      category: isOne(read, KEYS.showItemCategory),
      hsn: isOne(read, KEYS.showItemHsn),
    }),
    [read],
  );
  // Holds only for a sale that was started blank while cash sale is the default; direct scanning
  // needs its feature switch on top of that.
  const isCounterSale = isSale(draft.txnType) && draft.start.mode === 'blank' && isOne(read, KEYS.defaultCashSale);
  return (
    <SaleLineItemGrid
      fill
      isSaving={isSaving}
      items={form.items.options}
      itemExtras={form.items.extras}
      taxCodes={form.taxCodes}
      unitCatalog={form.unitCatalog}
      onReloadUnits={unitList.reload}
      rows={draft.rows}
      onRowsChange={useCallback((rows: readonly TxnLineRow[]) => change({ rows }), [change])}
      onWaiting={useCallback((linesWaiting: boolean) => change({ linesWaiting }), [change])}
      onOpenEntry={useCallback((entryOpen: boolean) => change({ entryOpen }), [change])}
      taxInclusive={draft.taxInclusive}
      txnType={draft.txnType}
      nameId={form.partyId}
      date={draft.header.date}
      editing={editId !== undefined}
      isCopy={prefill?.mode === 'duplicate'}
      convertFrom={convertFrom}
      serialsFromTxnId={editId ?? convertFrom?.txnId ?? draft.returnOfTxnId ?? undefined}
      savedByItem={draft.savedStock}
      addBackOld={addsBackOld(draft)}
      columns={form.columns}
      extraColumns={extraColumns}
      onToggleExtraColumn={toggleExtraColumn}
      onMoreSettings={onMoreSettings}
      quickEntry={quickEntryOn(read)}
      directScan={isCounterSale && featureOn('direct_barcode_scan_enabled')}
    />
  );
}
