import { useCallback, useState } from 'react';

/** A dialog and what it was opened for. The subject outlasts `close`, so that the dialog fades out unchanged. */
export function useDialog<Subject>() {
  const [state, setState] = useState<{ open: boolean; subject?: Subject }>({ open: false });
  const show = useCallback((subject?: Subject) => setState({ open: true, subject }), []);
  const close = useCallback(() => setState(({ subject }) => ({ open: false, subject })), []);
  return { ...state, show, close };
}
