import { getRequiredDataSource } from '@main/db/data-source';
import { listPartyOptions } from '@main/repositories/parties/party-options';
import { defineArea } from '../area';
import { raisingLogged } from '../result';

const area = defineArea({
  PARTIES_GET_LIST: () =>
    raisingLogged('Error fetching parties list: ', () => listPartyOptions(getRequiredDataSource())),
});

export const IMPLEMENTED_SALE_CHANNELS = area.channels;
export const registerSalesIpcHandlers = area.register;
