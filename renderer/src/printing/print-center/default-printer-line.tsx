/*
 * Shows in one line whether the saved printer for sheets is installed, missing or not set, with a
 * link to the printer settings. The link goes through requestLeave instead of navigating directly.
 */
import Print from '@mui/icons-material/PrintOutlined';
import Link from '@mui/material/Link';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { resolvePrintTarget } from '@shared/printing/print-target';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { usePrinterState } from '../printers/printer-state';

/** Says where prints on sheets go. */
export function DefaultPrinterLine() {
  const { t } = useTranslation('printing', { keyPrefix: 'center.defaultPrinter' });
  const navigate = useNavigate();
  const { value: state } = usePrinterState();
  // Until the printer state has arrived, this resolves null against an empty list. That result is
  // not shown: the text waits for the state.
  const { printer, missing } = resolvePrintTarget(state?.saved?.regularPrinter ?? null, state?.printers ?? []);
  // A missing printer is tested first; it is named in the text and also turns the icon to the
  // warning colour.
  const text = missing ? t('missing', { name: missing }) : t(printer ? 'installed' : 'none', { name: printer });
  return (
    <Stack direction="row" sx={{ alignItems: 'center', flexWrap: 'wrap', columnGap: 1, flexShrink: 0 }}>
      <Print fontSize="small" color={missing ? 'warning' : 'action'} />
      <Typography variant="secondary">{state && text}</Typography>
      <Link component="button" variant="body2" onClick={() => requestLeave(() => navigate('/settings/print/printers'))}>
        {t('link')}
      </Link>
    </Stack>
  );
}
