import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { useLoaded } from '@renderer/foundation/requests/use-loaded';

/** Whether the application has a passcode; false until that is known. */
export function useHasAppPasscode() {
  const { value = false, reload } = useLoaded(async () => accepted(await borvik.db.APP_LOCK_STATUS()).hasPasscode, '');
  return { hasPasscode: value, reload };
}
