import { getRequiredDataSource } from '@main/db/data-source';
import { fixFaultyDataInDB, verifyData } from '@main/repositories/verify-data/verify-data';
import { errorText } from '@main/support/error-text';
import { defineArea } from '../area';
import { orAnswer, raisingLogged } from '../result';

const area = defineArea({
  DATA_VERIFY: check,
  DATA_VERIFY_FIX: (itemIds, partyIds) =>
    orAnswer(
      () => {
        fixFaultyDataInDB(getRequiredDataSource(), itemIds, partyIds);
        return { data: { itemsFixed: itemIds.length, partiesFixed: partyIds.length } };
      },
      () => ({ error: 'The data could not be fixed. Nothing was reported as fixed; please try again.' }),
    ),
});

export const IMPLEMENTED_VERIFY_DATA_CHANNELS = area.channels;
export const registerVerifyDataIpcHandlers = area.register;

/** Here the database's own words are shown: that the file is damaged is what the user came to learn. */
function check() {
  try {
    return { data: raisingLogged('DATA_VERIFY failed: ', () => verifyData(getRequiredDataSource())) };
  } catch (error) {
    return { error: `The data check could not run: ${errorText(error)}` };
  }
}
