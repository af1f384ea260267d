import type { Program } from '../program';
import type { Hands } from './hands';

/** Runs in the page. What the save is answered with, in a toast or at the field that the user has been put into. */
function saveAnswer() {
  const told = document.querySelector(
    '.MuiSnackbar-root [role="alert"], :focus-within > .MuiFormHelperText-root.Mui-error, [inputmode="decimal"]:focus + .problem:not([hidden])',
  );
  const field = document.querySelector('[aria-invalid="true"]:focus');
  return (told ?? document.getElementById(field?.getAttribute('aria-describedby') ?? ''))?.textContent;
}

/** Presses a key that saves, and answers what the form says to that. */
export async function pressSave({ page, screen }: Program, hands: Hands, key: string): Promise<string> {
  await screen.closeToast();
  await screen.closed('.MuiSnackbar-root');
  await hands.press(key);
  return (await (await page.waitForFunction(saveAnswer)).jsonValue())!;
}
