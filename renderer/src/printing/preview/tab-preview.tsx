import type { TabPreviewProps } from '@renderer/foundation/form-tabs/tab-preview';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';

/** The preview of a form tab. Its code holds every theme, so it is not read when the program starts. */
export function TabPreview(props: TabPreviewProps) {
  const { value: code } = useLoaded(() => import('./invoice-preview'), '');
  return code && <code.EmbeddedInvoicePreview {...props} />;
}
