/*
 * Saves one item with five very large pictures through the page's own interface and reads them
 * back. The comparison runs inside the page, so only its outcome is returned to the test.
 */
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { afterAll, expect, test } from 'vitest';
import { Program } from './program';

let program: Program;
afterAll(() => program.dispose());

test('an item with five pictures of the largest size crosses the bridge, there and back', async () => {
  program = await Program.start();
  const outcome = await program.page.evaluate(async () => {
    const { db } = window.borvik;
    // With the 22 characters of the prefix a picture is 9,999,998 characters long. The number of
    // letters divides by 4, so the base64 needs no padding, and a different letter for each
    // picture reveals a mix-up.
    const pictures = [...'ABCDE'].map((letter) => `data:image/png;base64,${letter.repeat(9_999_976)}`);
    const saved = await db.ITEMS_SAVE({ itemName: 'Poster' }, null, null, pictures);
    const read = await db.GET_ITEM_IMAGE_DATA(1);
    return { saved, intact: Array.isArray(read) && read.map(({ imageBase64 }, at) => imageBase64 === pictures[at]) };
  });
  expect(outcome).toEqual({ saved: ErrorCode.ERROR_ITEM_SAVE_SUCCESS, intact: Array(5).fill(true) });
});
