import Alert, { type AlertColor } from '@mui/material/Alert';
import { useTranslation } from 'react-i18next';

export const useCompanyTexts = () => useTranslation('common', { keyPrefix: 'pages.companies' }).t;

/** A line that stands while it has a text. */
export function Message({ text, ...alert }: { text?: string | null; severity: AlertColor; onClose?: () => void }) {
  return text ? (
    <Alert {...alert} sx={{ overflowWrap: 'anywhere' }}>
      {text}
    </Alert>
  ) : null;
}
