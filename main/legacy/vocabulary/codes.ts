/*
 * Builds the vocabularies for cheques, names, units and colours by spreading the shared ones and
 * adding entries. The additions come after the spread, so they win over a shared entry of the same
 * name.
 */
import { ColorConstants as colors } from '@shared/txn-colors';
import { GSTRUnits as units } from '@shared/vocabulary/gst-units';
import { ChequeStatus as chequeStatus, NameType as nameType } from '@shared/vocabulary/statuses';
import type { FilterOption } from '@shared/vocabulary/transaction-types';

export const ChequeStatus = {
  ...chequeStatus,
  // Number lets a stored "0" count like 0. Whatever else comes in, such as "2", gives 1.
  getChequeStatusByValue: (value: number | string): 0 | 1 => (Number(value) === 0 ? 0 : 1),
  // Without an argument neither option is selected.
  getFilterOptionsForCheques: (selected?: number): FilterOption[] => [
    { label: 'Open', value: 0, selected: selected === 0 },
    { label: 'Close', value: 1, selected: selected === 1 },
  ],
} as const;

export const NameType = {
  ...nameType,
  DEFAULT_TIN_NUMBER: '',
  DEFAULT_GSTIN_NUMBER: '',
  DEFAULt_SHIPPING_ADDRESS: '',
  /** Stands for a sample transaction. */
  SAMPLE_TRANSACTION_ID: -99999,
} as const;

export const GSTRUnits = { ...units, getGSTRUnitByUnitId: (_unitId?: number) => units.Units.OTHERS };

export const ColorConstants = {
  ...colors,
  white: '#fff',
  black: '#000',
  graphStrokeColor: '#A6B1E1',
  graphPointColor: '#097aa8',
  graphbg: 'rgba(9,123,168,0.2)',
  graphPointColorForDashboard: '#2CA01C',
  lowStock: '#ff7b33',
} as const;
