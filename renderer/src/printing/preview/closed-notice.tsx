import Alert from '@mui/material/Alert';
import Link from '@mui/material/Link';
import { requestLeave } from '@renderer/foundation/page/leave-guards';
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import { ALERT_DENSE_CLASS } from '@renderer/theme/tokens';
import type { ConvertedTo } from '@shared/ipc/operations/documents';
import { conversionDocName } from '@shared/transactions/conversions';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';

/** Why the document has no "Edit", and where it went on. */
export function ClosedNotice({ convertedTo }: { convertedTo: ConvertedTo | null }) {
  const { t } = useTranslation('printing');
  const navigate = useNavigate();
  return (
    <Alert severity="info" className={ALERT_DENSE_CLASS} sx={{ width: '100%' }}>
      {t('preview.closed')}{' '}
      {convertedTo && (
        <Link
          component="button"
          onClick={() => requestLeave(() => navigate(txnRoutes(convertedTo.txnType).edit(convertedTo.txnId)))}
          sx={{ verticalAlign: 'baseline', font: 'inherit' }}
        >
          {t('preview.convertedTo', {
            document: conversionDocName(convertedTo.txnType),
            reference: convertedTo.refNumber || convertedTo.txnId,
          })}
        </Link>
      )}
    </Alert>
  );
}
