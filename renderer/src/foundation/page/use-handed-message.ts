import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { showToast } from './toasts';

/** Shows, once, the message that the previous screen passed along, such as "Party deleted". */
export function useHandedMessage(): void {
  const { search, state } = useLocation();
  const navigate = useNavigate();
  const message = (state as { successMessage?: string } | null)?.successMessage;
  useEffect(() => {
    if (!message) return;
    showToast.success(message);
    navigate({ search }, { replace: true });
  }, [message, search, navigate]);
}
