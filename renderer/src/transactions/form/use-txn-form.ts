/*
 * Puts together the model that the form shows and that saving reads. The draft from useDraft holds
 * the document; rights, visible fields, firm, numbering and footer are worked out from it together
 * with the settings and lists. Effects write late arrivals back into the draft, such as payment
 * terms, the tax default and item names. The firm has to be settled before the extra fields and
 * the numbering, because both are read for it.
 */
import { borvik } from '@renderer/bridge';
import { useNewDay } from '@renderer/foundation/dates/today';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { featureOn, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { usePartyAccess } from '@renderer/parties/party-access';
import { pickedPartyId } from '@renderer/parties/party-options';
import { todayYmd } from '@shared/format/days';
import { Queries } from '@shared/settings/keys';
import { getter, isOne, notZero, settingNumber } from '@shared/settings/stored-settings';
import { useCallback, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { withholdsTax } from '../amounts/footer-state';
import { isFilledRow } from '../amounts/line-row';
import { useTxnFooter } from '../footer/use-txn-footer';
import { useFormTexts } from '../form-texts';
import { convertTaxInclusive, txnTransactionSettings } from '../kinds/field-settings';
import { isReturn, showsPartyBalanceRows, txnFormKind } from '../kinds/form-kinds';
import { TXN_FORM_SETTING_KEYS } from '../kinds/setting-keys';
import { itemList, taxCodeList, unitList } from '../lookups/lookups';
import { useSharedList } from '../lookups/shared-list';
import { usePartyPickerOptions } from '../lookups/use-party-picker-options';
import { useRestoreById } from '../lookups/use-restore-by-id';
import { useTxnNumbering } from '../numbering/use-txn-numbering';
import type { TxnHeaderState } from '../record/header-state';
import { NO_EXTRA_FIELDS, useExtraFields } from '../side-dialogs/txn-extra-fields-dialog';
import {
  beginDay,
  changeFooter,
  changeHeader,
  editIdOf,
  isFromScratch,
  type TxnDraft,
  takeDefaultTerm,
  withItemNames,
} from './draft';
import { moreFieldsOf } from './more-fields-rules';
import { useOneShotQueryId } from './one-shot-query';
import { isPaidInFull, previousBalanceOf } from './save-rules';
import { useDraft } from './use-draft';
import { useLineColumns } from './use-line-columns';
import { useReturnedFirm } from './use-returned-firm';

/**
 * An edit needs the right to modify this type, anything else the right to add it.
 */
function useRights(txnType: number, editing: boolean) {
  const may = useTxnRight();
  const { partyBalance } = usePartyAccess().allowed;
  return { save: may(editing ? 'modify' : 'add', txnType), partyBalance };
}

function useNumber(draft: TxnDraft, firmId: number) {
  const { txnType, saved } = draft;
  // Returns are numbered automatically even when the setting is off.
  const autoNumber = featureOn('auto_numbering_enabled') || isReturn(txnType);
  const numbering = useTxnNumbering({ txnType, editId: editIdOf(draft), autoNumber, firmId });
  const { loadSaved } = numbering;
  // A layout effect runs before the browser paints, so the stored prefix and number are handed
  // over in the frame in which the saved document appears. A redraw with the same saved header
  // does not load them again, which leaves a number typed since then alone.
  useLayoutEffect(() => {
    if (saved) loadSaved(saved.txn_prefix_id, saved.prefix_value, saved.txn_ref_number_char);
  }, [saved, loadSaved]);
  return numbering;
}

/**
 * Whoever bills a given party, or a walk-in customer, types the goods next, and whoever makes a document from another
 * one, how many. An edited one is read first.
 */
function startingField(
  { start, cashSale }: TxnDraft,
  givenPartyId: number | undefined,
): 'party' | 'goods' | 'quantity' | undefined {
  if (start.mode === 'edit') return undefined;
  if (start.mode !== 'blank') return 'quantity';
  return givenPartyId || cashSale ? 'goods' : 'party';
}

/** The document of one form, with everything that follows from it, the settings and the user's rights. */
export function useTxnForm(routeType: number, routeEditId: number | undefined) {
  const t = useFormTexts();
  const settings = useSettingsSnapshot();
  // Keeps its identity until the settings change, because memos and effects below depend on it.
  const read = useMemo(() => getter(settings), [settings]);
  const items = useSharedList(itemList);
  const { parties } = usePartyPickerOptions();
  const units = useSharedList(unitList);
  const taxCodes = useSharedList(taxCodeList).value;

  const { values: draft, change, save, hold, saving } = useDraft(routeType, routeEditId);
  const { txnType, header, copy, rows, savedFields } = draft;
  const editId = editIdOf(draft);
  const editing = editId !== undefined;
  const kind = txnFormKind(txnType);
  const givenPartyId = useOneShotQueryId('partyId');
  // A party that is already in the draft wins over the one from the address, and an edit does not
  // ask for the latter at all.
  useRestoreById(parties, editing ? null : givenPartyId, (given) => change(({ party }) => ({ party: party ?? given })));
  const may = useRights(txnType, editing);
  const { fieldsVisibility: fields, labels } = useMemo(
    () => txnTransactionSettings(txnType, editing, savedFields, read),
    [txnType, editing, savedFields, read],
  );

  // Without the choice of firms, a copy or a conversion is saved under the default firm, whichever its source had.
  const multiFirm = isOne(read, TXN_FORM_SETTING_KEYS.multiFirm);
  const ownFirmId = editing || multiFirm ? header.firmId : null;
  // Falls back to the default firm, and to 1 where that reads as 0. With firm 2 in the header and
  // 3 as the default, an edit gets 2, while a copy without the choice of firms gets 3.
  const chosenFirmId = ownFirmId ?? (settingNumber(read, Queries.SETTING_DEFAULT_FIRM_ID) || 1);
  const returned = useReturnedFirm(draft, chosenFirmId);
  // The firm found for the number typed into a return goes before the chosen one, but only where
  // firms can be chosen. Null means none was found or the user has overruled it.
  const firmId = (multiFirm && returned.firmId) || chosenFirmId;
  const { value: extras, loading: extrasLoading } = useExtraFields(txnType, firmId);
  const copyTitlesOn = notZero(read, Queries.SETTING_PRINT_COPY_NUMBER);
  const more = useMemo(
    () => moreFieldsOf({ txnType, header, copy }, fields, extras ?? NO_EXTRA_FIELDS, copyTitlesOn),
    [txnType, header, copy, fields, extras, copyTitlesOn],
  );

  const blank = isFromScratch(draft);
  const terms = useRows(async () => accepted(await borvik.db.PAYMENT_TERMS_GET_LIST()), '').rows;
  // The terms may arrive after the form has opened, so this runs again when they do. Only a
  // document made from scratch takes the default.
  useEffect(() => {
    if (blank && fields.paymentTerms) change(takeDefaultTerm(terms));
  }, [blank, fields.paymentTerms, terms, change]);

  useNewDay((ended) => change(beginDay(ended, todayYmd(), terms, fields)));

  // Lines that are typed already keep their meaning when another tab's save changes the default.
  const inclusiveByDefault = convertTaxInclusive(txnType, read);
  // The test sits inside the step, where it sees the current draft, so the effect need not depend
  // on the rows and does not run again with each change of a line.
  useEffect(() => {
    change((draft) => (isFromScratch(draft) && draft.rows.length === 0 ? { taxInclusive: inclusiveByDefault } : {}));
  }, [inclusiveByDefault, change]);
  useEffect(() => change(withItemNames(items.value.options)), [items.value, change]);

  const partyId = pickedPartyId(draft.party);
  // Without a picked party, or while it is not in the list, the balance counts as 0.
  const partyBalance = useMemo(() => parties.find(({ id }) => id === partyId)?.balance ?? 0, [parties, partyId]);
  // Only a stored '0' turns the rows off; any other value of the setting leaves them on.
  const hasBalances = showsPartyBalanceRows(txnType) && may.partyBalance && read('enable_previous_balance') !== '0';
  const balanceRows = hasBalances && draft.party !== null;
  // The footer's state lives in the draft: it goes in here, and patches come back through
  // changeFooter. Rows that are not filled are left out, and the previous balance is 0 whenever
  // its rows are hidden.
  const footer = useTxnFooter({
    state: draft.footer,
    onChange: (patch) => change(changeFooter(patch)),
    rows: rows.filter(isFilledRow),
    noPayment: !fields.paymentType,
    paidInFull: isPaidInFull(draft),
    advance: draft.prefill?.advance?.amount,
    previousBalance: balanceRows ? previousBalanceOf(draft, partyBalance) : 0,
    taxWithheld: withholdsTax(txnType, header.reverseCharge),
  });

  // The starting field is kept from the first render, so it does not move when the draft changes.
  // Without the choice of firms savedFirmId is null, although firmId still holds the number for
  // which extra fields and numbering are read.
  return {
    draft,
    change,
    setHeader: useCallback((patch: Partial<TxnHeaderState>) => change(changeHeader(patch)), [change]),
    save,
    hold,
    saving,
    editId,
    startsIn: useState(() => startingField(draft, givenPartyId))[0],
    kind,
    title: t(`titles.${kind.titleKey}`),
    read,
    may,
    fields,
    labels,
    columns: useLineColumns(txnType, rows, read),
    more,
    /** None before they are known. */
    udfFields: extras && more.udfFields,
    chargeNames: extras?.chargeNames,
    firmId,
    // Both steps are needed: a firm found for the return's number goes before the header's, so
    // without keepChosenFirm the choice made here would have no effect.
    chooseFirm(firmId: number) {
      returned.keepChosenFirm();
      change(changeHeader({ firmId }));
    },
    /** What a firm has of its own is still being read. */
    isFirmWaiting: returned.isWaiting || extrasLoading,
    multiFirm,
    /** The firm to save the document under, if one was chosen. */
    savedFirmId: multiFirm ? (returned.firmId ?? header.firmId) : null,
    terms,
    numbering: useNumber(draft, firmId),
    footer,
    parties,
    partyId,
    /** The form has room for the balances of its party; there may be none yet. */
    hasBalances,
    balanceRows,
    items: items.value,
    taxCodes,
    unitCatalog: units.value,
    unitsFailed: items.failed || units.failed,
  };
}

/**
 * Taken from the hook's result, so a property added there reaches the save and question hooks
 * without a second declaration.
 */
export type TxnFormModel = ReturnType<typeof useTxnForm>;
