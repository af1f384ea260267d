import { showToast } from '@renderer/foundation/page/toasts';
import { saveSettings } from '@renderer/foundation/settings/save-settings';
import { texts } from '@renderer/texts/texts';
import type { PrintSettings } from '@shared/printing/print-settings';
import { useCallback, useMemo, useState } from 'react';
import { usePrintSettings } from '../print-settings';

export type SettingRows = Record<string, string>;

/** The print settings of a preview: a change shows at once, and is saved behind it. */
export function usePreviewSettings(): { settings: PrintSettings; change: (rows: SettingRows) => Promise<void> } {
  const stored = usePrintSettings();
  const [pending, setPending] = useState<SettingRows>({});
  const change = useCallback(async (rows: SettingRows) => {
    setPending((edits) => ({ ...edits, ...rows }));
    const result = await saveSettings(rows);
    // A newer edit of the same setting stays until its own save has ended.
    setPending((edits) => Object.fromEntries(Object.entries(edits).filter(([key, value]) => rows[key] !== value)));
    if (!result.ok) showToast.error(texts.t('printing:panel.notSaved', { reason: result.message }));
  }, []);
  return { settings: useMemo(() => ({ ...stored, ...pending }), [stored, pending]), change };
}
