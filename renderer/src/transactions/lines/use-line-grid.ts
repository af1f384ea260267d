/*
 * Gathers what the line table works with: the items, one long-lived editor, the waiting questions
 * and the switches for the columns. After each render the editor is told the current state, and
 * the effects below that then have it react to a new tax mode, another customer, a copied
 * document, newly listed items or loaded serial numbers. Effects run in the order they are
 * written, so `follow` has to stay first. The cells get `scope`, which leaves the rows out.
 */
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { useFeature, useSettingValue } from '@renderer/foundation/settings/snapshot';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { EMPTY_UNIT_CATALOG } from '@renderer/foundation/transactions/line-units';
import { useTrackingConfig } from '@renderer/items/tracking/use-tracking-config';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { useCallback, useLayoutEffect, useMemo, useState } from 'react';
import { isReturn } from '../kinds/form-kinds';
import type { TxnLineColumns } from '../kinds/line-columns';
import type { SaleLineItemGridProps } from './grid-props';
import { itemNamed } from './item-picker/item-search';
import { createLineEditor, type EditorState, type LineQuestion } from './rules/line-editor';
import { withSavedSerials } from './rules/tracked-lines';

/** The form's items and those created in this grid, which the form may not list yet. */
function useGridItems(listed: readonly ItemOption[]) {
  const [created, setCreated] = useState<readonly ItemOption[]>([]);
  const onItemAdded = useCallback((item: ItemOption) => setCreated((others) => [...others, item]), []);
  return useMemo(() => {
    // For an id in both lists the later entry wins, so the form's item replaces the created one.
    // With 3 listed items and 1 created, the map has 4 and a new list is made; once the form lists
    // that item too, both sizes are 4 and its own list is handed on.
    const itemsById = new Map([...created, ...listed].map((item) => [item.id, item]));
    return { items: itemsById.size === listed.length ? listed : [...itemsById.values()], itemsById, onItemAdded };
  }, [listed, created, onItemAdded]);
}

/** What the cells of a grid work with. `scope` stays the same object while the user types. */
export function useLineGrid(props: SaleLineItemGridProps) {
  const { rows, onRowsChange, taxCodes, nameId, itemExtras, serialsFromTxnId } = props;
  const { taxInclusive = false, txnType = TxnTypeConstant.TXN_TYPE_SALE, quickEntry = true, editing = false } = props;
  const catalog = props.unitCatalog ?? EMPTY_UNIT_CATALOG;
  const items = useGridItems(props.items);
  const tracking = useTrackingConfig();
  const scanningOn = useFeature('barcode_scan_enabled');
  const discount = useFeature('line_item_discount_enabled');
  const switches: Partial<TxnLineColumns> = props.columns ?? { tax: true, discount };
  // The last prices are for sales only, whatever the switch says.
  const showsLastPrices = Boolean(switches.showLastFiveSalePrice) && txnType === TxnTypeConstant.TXN_TYPE_SALE;
  // Null as well while no customer is chosen.
  const lastPricesFor = (showsLastPrices && nameId) || null;

  // A scanner may bring several tracked items before the first question is answered.
  const [questions, setQuestions] = useState<readonly LineQuestion[]>([]);
  const ask = useCallback((question: LineQuestion) => setQuestions((waiting) => [...waiting, question]), []);
  // The first question whose line still exists; one about a removed line is passed over.
  const question = questions.find(({ rowId }) => rows.some(({ id }) => id === rowId));
  // Removes just the question shown, so that the next one waiting comes up.
  const closeQuestion = () => setQuestions((waiting) => waiting.filter((other) => other !== question));

  const state: EditorState = {
    rows,
    onRowsChange,
    onWaiting: props.onWaiting,
    txnType,
    nameId,
    date: props.date,
    taxInclusive,
    taxCodes,
    itemsById: items.itemsById,
    catalog,
    tracking,
    ask,
    unitColumn: Boolean(switches.unit),
    cessColumn: Boolean(switches.cess),
    wholesaleOn: useFeature('wholesale_price_enabled'),
    settings: {
      partyWiseRate: useFeature('party_wise_item_rate_enabled'),
      itemwiseTax: useSettingValue(Queries.SETTING_ITEMWISE_TAX_ENABLED) === '1',
      itemwiseDiscount: useSettingValue(Queries.SETTING_ITEMWISE_DISCOUNT_ENABLED) === '1',
    },
  };
  // The initialiser runs only on the first render, so the editor stays the same object and learns
  // of later values through `follow`.
  const [editor] = useState(() => createLineEditor(state));
  // Without a dependency list this runs after every render; otherwise the editor would work on old
  // rows.
  useLayoutEffect(() => editor.follow(state));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the editor has just been told of the new tax mode
  useLayoutEffect(() => editor.followTaxMode(), [editor, taxInclusive]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: and of the new customer
  useLayoutEffect(() => editor.followParty(), [editor, nameId]);

  const { isCopy = false } = props;
  useLayoutEffect(() => {
    if (isCopy) editor.takeCopy();
  }, [editor, isCopy]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a name may have been typed before its item was listed
  useLayoutEffect(() => {
    for (const { id, typedItem } of rows) {
      const item = typedItem && itemNamed(items.items, typedItem);
      // An object is a found item. A string is a problem text, and the line keeps what was typed.
      if (typeof item === 'object') editor.changeItem(id, item);
    }
  }, [editor, items.items]);

  const { value: savedSerials, loading: serialsLoading } = useLoaded(
    async () =>
      serialsFromTxnId
        ? accepted(await borvik.db.ITEM_TRACKING_TXN_SERIALS_GET(serialsFromTxnId, !editing && isReturn(txnType)))
        : undefined,
    '',
    serialsFromTxnId,
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rows may come after their serial numbers
  useLayoutEffect(() => {
    // Runs again whenever the rows change, so `withSavedSerials` must bear lines that already have
    // their serial numbers.
    if (savedSerials) editor.update((lines) => withSavedSerials(lines, savedSerials, editing));
  }, [editor, savedSerials, rows]);
  // Saved before they are there, the document would lose them.
  const isSerialWait = serialsLoading && Boolean(serialsFromTxnId);
  // What `wait` returns becomes the effect's cleanup, which React runs when the loading ends or
  // the grid goes away.
  useLayoutEffect(() => (isSerialWait ? editor.wait() : undefined), [editor, isSerialWait]);

  // With the rows in here, each key typed would make a new object and redraw every memoised line.
  // A prop that is new on each render, such as `itemExtras` built inline, would do the same.
  const scope = useMemo(
    () => ({
      ...items,
      editor,
      ask,
      txnType,
      editing,
      taxCodes,
      catalog,
      tracking,
      itemExtras,
      quickEntry,
      scanningOn,
      lastPricesFor,
    }),
    [
      items,
      editor,
      ask,
      txnType,
      editing,
      taxCodes,
      catalog,
      tracking,
      itemExtras,
      quickEntry,
      scanningOn,
      lastPricesFor,
    ],
  );
  return { scope, switches: { ...switches, showLastFiveSalePrice: showsLastPrices }, question, closeQuestion };
}

/**
 * Taken from the hook's result, so a field added to `scope` reaches the cells' types by itself.
 */
export type GridScope = ReturnType<typeof useLineGrid>['scope'];
