import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { type AccessCheck, readIfAllowed } from '@renderer/foundation/rights/access';
import { isBankAccountId } from '@shared/cash-bank/payment-accounts';
import { useEffect, useState } from 'react';
import { type IdFilterType, isIdType, type ReportFilterOption, type ReportFilterSpec } from './filter-spec';

const option = (value: number, label: string | null | undefined, hint?: string): ReportFilterOption => ({
  value,
  label: label ?? '',
  ...(hint && { hint }),
});

const named = ({ id, name }: { id: number; name: string }) => option(id, name);
const category = ({ nameId, fullName }: { nameId: number; fullName: string | null }) => option(nameId, fullName);

const { compare } = new Intl.Collator(undefined, { sensitivity: 'accent' });
const byLabel = (options: ReportFilterOption[]) => options.sort((one, other) => compare(one.label, other.label));

/** The list of an answer that wraps it in `data`. */
const listOf = <Row>({ data = [] }: { data?: Row[] }): Row[] => data;

const FILTER_OPTION_LOADERS: Record<IdFilterType, (db: typeof borvik.db) => Promise<ReportFilterOption[]>> = {
  firm: async (db) => listOf(accepted(await db.FIRM_GET_LIST())).map((row) => option(row.firmId, row.firmName)),
  party: async (db) =>
    byLabel(accepted(await db.GET_NAMES_LIST()).map((row) => option(row.nameId, row.fullName, row.partyCode))),
  item: async (db) => byLabel(accepted(await db.ITEMS_GET_LIST(true)).map((row) => option(row.itemId, row.itemName))),
  itemCategory: async (db) => accepted(await db.ITEMS_GET_CATEGORIES()).map(named),
  expenseCategory: async (db) => accepted(await db.EXPENSE_GET_CATEGORIES()).map(category),
  incomeCategory: async (db) => accepted(await db.INCOME_GET_CATEGORIES()).map(category),
  // The list of the bank accounts themselves needs a right more.
  bank: async (db) =>
    byLabel(
      accepted(await db.PAYMENT_TYPES_GET_LIST())
        .filter(({ id }) => isBankAccountId(id))
        .map(named),
    ),
  partyGroup: async (db) => accepted(await db.GET_NAMES_GROUP_LIST()).map(named),
  user: async (db) => listOf(accepted(await db.URP_REPORT_USERS_GET())).map((row) => option(row.userId, row.userName)),
  paymentType: async (db) => accepted(await db.PAYMENT_TYPES_GET_LIST()).map(named),
};

/** Without this right a filter offers nothing, and the report shows all the same. */
const RIGHTS_OF_LISTS: Partial<Record<IdFilterType, AccessCheck['resource']>> = {
  party: 'PARTY',
  item: 'ITEM',
  itemCategory: 'ITEM_CATEGORY',
  expenseCategory: 'EXPENSES',
  incomeCategory: 'OTHER_INCOME',
  partyGroup: 'PARTY_GROUP',
};

export interface OptionList {
  options: readonly ReportFilterOption[];
  loading?: boolean;
  failed?: boolean;
}

/** The lists that have arrived. */
export type ReportFilterOptionState = Partial<Record<IdFilterType, OptionList>>;

const NO_CHOICES: OptionList = { options: [] };
const LOADING: OptionList = { ...NO_CHOICES, loading: true };

export function optionListOf({ type, options }: ReportFilterSpec, state: ReportFilterOptionState): OptionList {
  if (options) return { options };
  return isIdType(type) ? (state[type] ?? LOADING) : NO_CHOICES;
}

async function loadFilterOptions(type: IdFilterType): Promise<OptionList> {
  const load = () => FILTER_OPTION_LOADERS[type](borvik.db);
  const right = RIGHTS_OF_LISTS[type];
  try {
    return { options: (right ? await readIfAllowed(right, load) : await load()) ?? [] };
  } catch (error) {
    console.error(`Report filter options failed (${type}):`, error);
    return { ...NO_CHOICES, failed: true };
  }
}

/** Loads the lists of a report's filters, each once for as long as the screen is open. */
export function useReportFilterOptions(specs: readonly ReportFilterSpec[]): ReportFilterOptionState {
  const [state, setState] = useState<ReportFilterOptionState>({});
  const [asked] = useState(() => new Set<IdFilterType>());
  useEffect(() => {
    for (const { type, options } of specs) {
      if (options || !isIdType(type) || asked.has(type)) continue;
      asked.add(type);
      void loadFilterOptions(type).then((list) => setState((lists) => ({ ...lists, [type]: list })));
    }
  }, [specs, asked]);
  return state;
}

/** A user filter without users is of no use. */
export const shownFilterSpecs = (specs: readonly ReportFilterSpec[], state: ReportFilterOptionState) =>
  specs.filter(({ type }) => type !== 'user' || state.user?.options.length !== 0);
