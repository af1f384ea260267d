import Alert, { type AlertColor } from '@mui/material/Alert';
import { useState } from 'react';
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

/** Why a list could not be read. Once closed, it stays away until a load fails again. */
export function LoadError({ text }: { text: string }) {
  const [isClosed, setClosed] = useState(false);
  return !isClosed && <Message severity="error" text={text} onClose={() => setClosed(true)} />;
}
