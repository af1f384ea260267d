import Box from '@mui/material/Box';
import CircularProgress from '@mui/material/CircularProgress';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';
import { CHEQUE_ALREADY_CLOSED, CHEQUE_BLOCK_MESSAGE } from '@shared/cheques/cheque-rules';
import { Navigate, useNavigate, useSearchParams } from 'react-router';
import { CHEQUES_ROUTE, idIn } from '../addresses';
import { cashText, useCashTexts } from '../cash-texts';
import { useFailureToast } from '../kit/use-failure-toast';
import { useChequeAccess } from '../rights';
import { readCheques } from './cheque-requests';
import { isOpenCheque } from './cheque-rows';
import { TransferChequeModal } from './transfer-cheque-modal';

async function readOpenCheque(chequeId: number) {
  const cheque = (await readCheques()).find(({ id }) => id === chequeId);
  if (!cheque) throw new Error(cashText('cheques.notFound'));
  if (cheque.block) throw new Error(CHEQUE_BLOCK_MESSAGE[cheque.block]);
  if (!isOpenCheque(cheque)) throw new Error(CHEQUE_ALREADY_CLOSED);
  return cheque;
}

/** The dialog for the cheque that the address names. Whatever happens, it ends on the list. */
export function TransferChequePage() {
  const [query] = useSearchParams();
  const idText = query.get('chequeId') ?? query.get('id');
  return idIn(idText) ? <NamedCheque key={idText} chequeId={idIn(idText)} /> : <Navigate to={CHEQUES_ROUTE} replace />;
}

function NamedCheque({ chequeId }: { chequeId: number }) {
  const t = useCashTexts();
  const navigate = useNavigate();
  const { ready, allowed } = useChequeAccess();
  const { value: cheque, error } = useLoaded(() => readOpenCheque(chequeId), t('cheques.loadFailed'));
  const failure = ready && !allowed.modify ? t('cheques.noRight') : error;
  useFailureToast(failure);

  if (failure) return <Navigate to={CHEQUES_ROUTE} replace />;
  if (cheque && ready)
    return <TransferChequeModal open cheque={cheque} onClose={() => navigate(CHEQUES_ROUTE, { replace: true })} />;
  return (
    <Box sx={{ display: 'grid', placeItems: 'center', height: '100%' }}>
      <CircularProgress />
    </Box>
  );
}
