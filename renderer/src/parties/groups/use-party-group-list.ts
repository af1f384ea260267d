import { useTranslation } from 'react-i18next';
import { borvik } from '../../bridge';
import { accepted } from '../../foundation/failures';
import { useRows } from '../../foundation/use-loaded';

/** The party groups by name, with what their parties owe. */
export function usePartyGroupList() {
  const { t } = useTranslation('parties');
  return useRows(async () => accepted(await borvik.partyGroups.list()), t('groups.loadFailed'));
}
