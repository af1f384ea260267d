/*
 * Holds the state of the item form and runs its whole course: loading or starting the values,
 * checking them, saving, and leaving. The hook builds one context from the stored record, the
 * switches and the rights, and that same context decides validation, the request and what the tabs
 * show. A new item first waits for its default unit. Saving then sends the request, turns a name
 * or code already taken into a field error, reports success, calls onSaved, and may start the next
 * item.
 */
import { borvik } from '@renderer/bridge';
import { useForm } from '@renderer/foundation/forms/use-form';
import { useHeldSave } from '@renderer/foundation/forms/use-held-save';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { readIfAllowed, useUrpAccess } from '@renderer/foundation/rights/access';
import { getSettingsSnapshot, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { todayYmd } from '@shared/format/days';
import { rateText } from '@shared/format/plain-numbers';
import { newItemType } from '@shared/items/item-types';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { defaultUnitFor, isDefaultUnitOn, itemFormSwitches, showTypeSwitch } from '../item-settings';
import { itemSaveRequest } from './item-payload';
import { readStoredItem, sendItem } from './item-requests';
import { type ItemFormContext, isProduct, itemFormErrors } from './item-rules';
import { type ItemFormValues, newItemValues, storedItemValues } from './item-values';

/**
 * The keys are the names under which the hook reads each right from `allowed`.
 */
const FORM_ACCESS = {
  add: { resource: 'ITEM', action: 'add' },
  modify: { resource: 'ITEM', action: 'modify' },
  purchasePrice: { resource: 'ITEM_PURCHASE_PRICE', action: 'view' },
  itemSettings: { resource: 'ITEM_SETTINGS', action: 'view' },
  categoryModify: { resource: 'ITEM_CATEGORY', action: 'modify' },
  categoryAdd: { resource: 'ITEM_CATEGORY', action: 'add' },
  stockModify: { resource: 'ITEM_STOCK', action: 'modify' },
} as const;

/** The core does not tell a new item's id. A product and a service may share a name, so both tell the item. */
export interface SavedItem {
  itemName: string;
  itemType: number;
}

/** What the core may find taken, and the field for another one. */
const TAKEN: Readonly<Record<string, 'name' | 'code'>> = {
  [ErrorCode.ERROR_ITEM_ALREADY_EXISTS]: 'name',
  [ErrorCode.ERROR_ITEM_CODE_ALREADY_EXISTS]: 'code',
};

export interface ItemFormOptions {
  /** The item to edit; a new one without it. */
  itemId?: number;
  /** Fixes the type of a new item; without it the settings decide. */
  lockedItemType?: number;
  /**
   * Fills only the first item. After saving and going on with a new one, the name starts empty.
   */
  initialName?: string;
  /** The form counts as saving until this is done. */
  onSaved: (item: SavedItem, how: { andNew: boolean }) => unknown;
}

/** The form works without its lists, so a failure is only noted. */
async function listAnswer<Answer>(request: Promise<Answer>) {
  // Noted and thrown again, so that useRows still learns of the failure. An answer that `accepted`
  // turns down is thrown below without being noted here.
  const answer = await request.catch((error) => {
    console.error('Could not load a list of the item form', error);
    throw error;
  });
  return accepted(answer);
}

function useItemLists() {
  const { db } = borvik;
  // The only list here that depends on a right. When the read yields nothing, the list is empty.
  const categories = useRows(
    async () => (await readIfAllowed('ITEM_CATEGORY', () => listAnswer(db.ITEMS_GET_CATEGORIES()))) ?? [],
    '',
  );
  const units = useRows(() => listAnswer(db.ITEMS_GET_UNITS()), '');
  const conversions = useRows(() => listAnswer(db.UNIT_MAPPINGS_GET_LIST()), '');
  const taxCodes = useRows(() => listAnswer(db.TAX_CODES_GET_LIST()), '');
  return {
    categories: categories.rows,
    reloadCategories: categories.reload,
    units: units.rows,
    conversions: conversions.rows,
    reloadConversions: conversions.reload,
    taxCodes: taxCodes.rows,
  };
}

/**
 * Asks for the conversions itself instead of taking those of useItemLists, since it runs outside
 * of rendering and needs the list as it is at that moment. An empty object means that no unit is
 * filled in.
 */
async function defaultUnitValues(): Promise<Partial<ItemFormValues>> {
  const settings = getSettingsSnapshot();
  if (!isDefaultUnitOn(settings)) return {};
  const conversions = await borvik.db.UNIT_MAPPINGS_GET_LIST().catch((error) => {
    console.error('Could not load the default unit', error);
  });
  // A failed request leaves undefined, and a refusal may come as something other than a list. Both
  // count as no conversions.
  const unit = defaultUnitFor(settings, Array.isArray(conversions) ? conversions : []);
  if (!unit) return {};
  // A default without a second unit gets 0 for it and a rate of 1, as the form has it for a single
  // unit.
  const { baseUnitId, secondaryUnitId = 0, conversionRate = 1 } = unit;
  return { baseUnitId, secondaryUnitId, conversionRate: rateText(conversionRate) };
}

/** The state of an item's form, and how it is saved and left. */
export function useItemForm({ itemId, lockedItemType, initialName, onSaved }: ItemFormOptions) {
  const { t } = useTranslation('items');
  const navigate = useNavigate();
  // Compared with undefined, so an id of 0 would still mean an edit.
  const isEdit = itemId !== undefined;
  const settings = useSettingsSnapshot();
  const switches = useMemo(() => itemFormSwitches(settings), [settings]);
  const { allowed } = useUrpAccess(FORM_ACCESS);
  const lists = useItemLists();
  const [banner, setBanner] = useState<string>();
  // 0 without a tax code, and also until the tax codes have arrived.
  const taxRateOf = ({ taxId }: ItemFormValues) => lists.taxCodes.find(({ id }) => id === taxId)?.rate ?? 0;

  // The day is taken at each call, so an item started after midnight gets the new date.
  const newValues = (name?: string) =>
    newItemValues(newItemType(switches.settingType, lockedItemType), todayYmd(), name);
  const form = useForm({
    initial: () => newValues(initialName),
    stored: isEdit
      ? { id: itemId, load: () => readStoredItem(itemId), toValues: storedItemValues, failed: t('form.loadMissing') }
      : undefined,
    // Reads `context`, which is declared further down because it needs the record that this very
    // form returns. So this must not run while useForm is being called, only after the render has
    // passed that declaration.
    validate: (values): ReturnType<typeof itemFormErrors> => itemFormErrors(values, context, taxRateOf(values)),
    asksOnPage: true,
    onFailure: setBanner,
    onMended: () => setBanner(undefined),
  });
  const { record, prefill } = form;
  const context: ItemFormContext = { stored: record, switches, seesPurchasePrice: allowed.purchasePrice };

  // A newly loaded record sets the banner to its picture error, or clears it when there is none.
  useEffect(() => setBanner(record?.imagesError), [record]);
  // True for a new item until its default unit has been looked up, whether that succeeds or fails.
  const [unitWaits, setUnitWaits] = useState(!isEdit);
  // A base unit that was chosen while the request ran is kept: the prefill looks at the current
  // values and then adds nothing.
  useEffect(() => {
    if (isEdit) return;
    defaultUnitValues()
      .then((unit) => prefill(({ baseUnitId }) => (baseUnitId ? {} : unit)))
      .finally(() => setUnitWaits(false));
  }, [isEdit, prefill]);

  // Only a taken name or code becomes a field error. Any other error is thrown on and fails the
  // save as a whole.
  const refuseField = (error: Error) => {
    const field = TAKEN[error.message];
    if (!field) throw error;
    return form.refuse({ [field]: error.message });
  };

  const save = (andNew: boolean) =>
    form.save(t('form.saveFailed'), async (values) => {
      setBanner(undefined);
      // sendItem resolves without a value on success, so false can come only from refuseField.
      // Stopping there keeps the toast, onSaved and the reset from running for an item that was
      // not saved.
      const isRefused = (await sendItem(itemSaveRequest(values, context)).catch(refuseField)) === false;
      if (isRefused) return false;
      showToast.success(t(`form.${isProduct(values) ? 'item' : 'service'}${isEdit ? 'Updated' : 'Added'}`));
      // The saved item may have brought a pack size that the next one has, too.
      const [unit] = andNew ? await Promise.all([defaultUnitValues(), lists.reloadConversions()]) : [{}];
      // Awaited before the reset, so the form still shows the saved item while the caller does its
      // part.
      await onSaved({ itemName: values.name.trim(), itemType: values.itemType }, { andNew });
      // Whoever enters a list of services goes on with the next one.
      if (andNew) form.reset({ ...newValues(), itemType: values.itemType, ...unit });
    });

  // Saving before the default unit has arrived would send the new item without one, so callers get
  // this version and not the bare `save`.
  const [saveWhenReady] = useHeldSave(unitWaits, save);

  // The reset to its own values makes the form count as unchanged. flushSync applies it at once;
  // otherwise requestLeave could still meet the old state and ask a second time.
  const openSettings = () =>
    form.confirmNavigation(() => {
      // This form has had its answer; a changed document under its dialog still has to ask.
      flushSync(() => form.reset(form.values));
      requestLeave(() => navigate('/settings/items'));
    });

  // The order matters: `save` replaces the one that comes with `...form`, which knows nothing of
  // items.
  return {
    ...form,
    ...lists,
    isEdit,
    context,
    switches,
    allowed,
    maySave: isEdit ? allowed.modify : allowed.add,
    banner,
    setBanner,
    showsTypeSwitch: showTypeSwitch(switches.settingType, lockedItemType),
    taxRate: taxRateOf(form.values),
    save: saveWhenReady,
    openSettings: allowed.itemSettings ? openSettings : undefined,
  };
}

/**
 * Derived from what the hook returns, so a member added or removed there shows up in the tabs'
 * types at once.
 */
export type ItemFormState = ReturnType<typeof useItemForm>;
