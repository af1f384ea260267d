/*
 * Loads the print data of one transaction into state, and loads it again when the request, the
 * print settings, the firms or the firm pictures change. Each run of the effect has its own flag,
 * cleared before the next run and on unmount, so a late answer is dropped in whatever order the
 * loads finish.
 */
import { showToast } from '@renderer/foundation/page/toasts';
import { useFirmsVersion } from '@renderer/foundation/settings/firms-version';
import { texts } from '@renderer/texts/texts';
import { useLayoutEffect, useState } from 'react';
import { useFirmImagesVersion } from '../firm-images/firm-images';
import { createInvoicePrintLoader, type LoadedPrintData } from '../print-data/loader';
import { usePrintSettings } from '../print-settings';

interface WantedDocument {
  txnId: number;
  asDeliveryChallan?: boolean;
  /** 1 to 3 marks the document as that copy. */
  copy?: number;
}

/**
 * Data and closed are absent until a load succeeds. Loading is true until the first load ends and
 * stays false during later ones.
 */
interface LoadedDocument extends Partial<Pick<LoadedPrintData, 'data' | 'closed'>> {
  loading: boolean;
}

/** One document, read again whenever something changes that it shows. After a failure the last one stays. */
export function usePrintData({ txnId, asDeliveryChallan, copy }: WantedDocument) {
  const settings = usePrintSettings();
  const firms = useFirmsVersion();
  const pictures = useFirmImagesVersion();
  const [loaded, setLoaded] = useState<LoadedDocument>({ loading: true });

  // biome-ignore lint/correctness/useExhaustiveDependencies: their change is what asks anew
  useLayoutEffect(() => {
    let isCurrent = true;
    createInvoicePrintLoader()(txnId, { asDeliveryChallan }).then(
      ({ data, closed }) => {
        // The copy number is laid over new objects, so the loader's own data stays unaltered.
        if (isCurrent)
          setLoaded({
            loading: false,
            closed,
            data: copy ? { ...data, options: { ...data.options, copyNumber: copy } } : data,
          });
      },
      () => {
        // An outdated load fails silently, without a toast.
        if (!isCurrent) return;
        showToast.error(texts.t('printing:preview.loadFailed'));
        setLoaded((last) => ({ ...last, loading: false }));
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [txnId, asDeliveryChallan, copy, settings, firms, pictures]);

  return loaded;
}
