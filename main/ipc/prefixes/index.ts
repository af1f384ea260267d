import { getRequiredDataSource } from '@main/db/data-source';
import { PrefixRepository } from '@main/repositories/prefixes/prefixes';
import { getPaymentTerms } from '@main/repositories/settings/payment-terms';
import { DEFAULT_PREFIX_FIRM_ID } from '@shared/vocabulary/number-prefixes';
import { defineArea } from '../area';
import { ok, orFailure } from '../result';

const area = defineArea({
  PREFIX_GET_LIST: ({ firmId, txnType, onlyDefault }) =>
    PrefixRepository.getPrefixes(getRequiredDataSource(), firmOf(firmId), txnType, onlyDefault),
  PREFIX_SAVE: ({ firmId, txnType, value, isDefault = true }) =>
    orFailure(
      () => PrefixRepository.createPrefix(getRequiredDataSource(), firmOf(firmId), txnType, value, isDefault),
      'Prefix creation failed',
    ),
  PREFIX_UPDATE: ({ id, value, isDefault }) =>
    orFailure(
      () => PrefixRepository.updatePrefix(getRequiredDataSource(), id, value, isDefault),
      'Prefix update failed',
    ),
  PREFIX_DELETE: ({ id }) =>
    orFailure(
      () => ok(PrefixRepository.deletePrefix(getRequiredDataSource(), id)),
      'Failed to delete the prefix. Please try again.',
    ),
  PREFIX_GET_SETTINGS: (request) =>
    PrefixRepository.getPrefixSettings(getRequiredDataSource(), firmOf(request?.firmId)),
  PAYMENT_TERMS_GET_LIST: () => getPaymentTerms(getRequiredDataSource()),
});

export const IMPLEMENTED_PREFIX_CHANNELS = area.channels;
export const registerPrefixHandlers = area.register;

const firmOf = (firmId: number | null | undefined): number => firmId || DEFAULT_PREFIX_FIRM_ID;
