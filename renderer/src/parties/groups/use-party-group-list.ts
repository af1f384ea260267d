import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useTranslation } from 'react-i18next';

/** The party groups by name, with what their parties owe. */
export function usePartyGroupList() {
  const { t } = useTranslation('parties');
  return useRows(async () => accepted(await borvik.partyGroups.list()), t('groups.loadFailed'));
}
