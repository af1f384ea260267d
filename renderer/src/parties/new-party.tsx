import { PageHeader } from '@renderer/foundation/page/page-header';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { PartyForm } from './form/party-form';

/** The page that adds parties. */
export function NewParty() {
  const { t } = useTranslation('parties');
  const navigate = useNavigate();
  const leave = () => navigate('/parties');
  return (
    <>
      <PageHeader title={t('form.createTitle')} backTo={{ label: t('list.title'), href: '/parties' }} />
      <PartyForm
        variant="shell"
        onCancel={leave}
        onSaved={(_party, { andNew }) => {
          if (!andNew) leave();
        }}
      />
    </>
  );
}
