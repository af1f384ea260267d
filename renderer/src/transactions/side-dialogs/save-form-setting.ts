import { showToast } from '@renderer/foundation/page/toasts';
import { saveSetting } from '@renderer/foundation/settings/save-settings';

/** Answers whether it was saved; if not, the user has been told why. */
export async function saveFormSetting(key: string, on: boolean): Promise<boolean> {
  const result = await saveSetting(key, on ? '1' : '0');
  if (!result.ok) showToast.error(result.message);
  return result.ok;
}
