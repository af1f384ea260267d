import { getRequiredDataSource } from '@main/db/data-source';
import { ExtraChargesRepository } from '@main/repositories/extra-charges/extra-charges';
import { defineArea } from '../area';

const area = defineArea({
  EXTRA_CHARGES_GET_LIST: () => ExtraChargesRepository.getExtraChargesList(getRequiredDataSource()),
  EXTRA_CHARGES_SAVE: ({ name }) => ExtraChargesRepository.createExtraCharge(getRequiredDataSource(), name),
  EXTRA_CHARGES_UPDATE: ({ id, name }) =>
    ExtraChargesRepository.updateExtraCharge(getRequiredDataSource(), Number(id), name),
  EXTRA_CHARGES_DELETE: ({ id }) => ExtraChargesRepository.deleteExtraCharge(getRequiredDataSource(), Number(id)),
});

export const IMPLEMENTED_EXTRA_CHARGES_CHANNELS = area.channels;
export const registerExtraChargesHandlers = area.register;
