import { showToast } from '@renderer/foundation/page/toasts';
import { storedActiveFirmId } from '@renderer/foundation/settings/active-firm';
import { getSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { createStore } from '@renderer/foundation/state/store';
import { texts } from '@renderer/texts/texts';
import type { Firm } from '@shared/ipc/operations/settings';
import { Queries } from '@shared/settings/keys';
import { isFeature, type PageValues, pageSettingsFromRows } from './page-values';

export interface PageState {
  values: PageValues;
  firms: readonly Firm[];
  loaded: boolean;
  /** Counts the saves that succeeded. */
  saves: number;
  /** The switch is offered only to a company that used it when the page opened. */
  hadTaxInvoice: boolean;
}

export const defaultFirmIdIn = ({ values }: PageState): number => Number(values[Queries.SETTING_DEFAULT_FIRM_ID]) || 1;

/** With one firm alone, the one that bills go under. */
const wantedFirmId = (state: PageState): number =>
  isFeature(state.values, 'multi_firm_enabled') ? storedActiveFirmId() : defaultFirmIdIn(state);

/** The firm whose profile and pictures the page edits. */
export const activeFirmOf = (state: PageState): Firm | undefined =>
  state.firms.find(({ firmId }) => firmId === wantedFirmId(state)) ?? state.firms[0];

export const firmIdOfFirm = (state: PageState): number => activeFirmOf(state)?.firmId ?? wantedFirmId(state);

export function createPageStore() {
  const { settings: values } = pageSettingsFromRows(getSettingsSnapshot());
  const store = createStore<PageState>({ values, firms: [], loaded: false, saves: 0, hadTaxInvoice: false });
  const update = (changed: Partial<PageState>) => store.set({ ...store.get(), ...changed });
  return {
    get: store.get,
    watch: store.watch,
    update,
    /** Shows values without writing them. */
    setSettings: (shown: PageValues) => update({ values: { ...store.get().values, ...shown } }),
    countSave: () => update({ saves: store.get().saves + 1 }),
  };
}

export type PageStore = ReturnType<typeof createPageStore>;

export const tellNotSaved = (reason: string): void =>
  showToast.error(texts.t('page.notSaved', { ns: 'settings', reason }));

/** For what the core is only told: the save itself reports any trouble. */
export const ignoringFailure = (request: Promise<unknown>): void => void request.catch(() => {});
