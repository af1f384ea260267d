/*
 * Draws a placeholder page: a header, and below it a notice with the same title, a text and a
 * button to the home page.
 */
import HourglassEmpty from '@mui/icons-material/HourglassEmpty';
import Button from '@mui/material/Button';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { EmptyState } from './empty-state';
import { PageHeader } from './page-header';

/** The screen of an address whose own screen is still to come. */
export function NotThereYet() {
  const { t } = useTranslation();
  return (
    <>
      <PageHeader title={t('shell.notThereYet.title')} />
      <Notice />
    </>
  );
}

/**
 * At '/' the action is false, which React draws as nothing, so the home page offers no button that
 * leads to itself.
 */
function Notice() {
  const { t } = useTranslation();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  return (
    <EmptyState
      icon={<HourglassEmpty />}
      title={t('shell.notThereYet.title')}
      description={t('shell.notThereYet.text')}
      action={pathname !== '/' && <Button onClick={() => navigate('/')}>{t('shell.notThereYet.home')}</Button>}
    />
  );
}
