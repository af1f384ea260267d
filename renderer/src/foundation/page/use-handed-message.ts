import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { showToast } from './toasts';

/** Says once what the screen before handed over, such as that it deleted its record. */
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
