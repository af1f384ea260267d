/*
 * Checks two separate answers for each setting key: which refusal, if any, meets an ordinary
 * write, and whether the key is hidden from windows that read settings.
 */
import { expect, it } from 'vitest';
import { isHiddenSettingKey, mainOnlySettingRefusal } from './key-kinds';

// The two answers need not agree: the passcode switches are refused but readable, as they hold no
// secret. "shipping" contains "pin" without ending in it as a word, a longer marker name is no
// marker, and "constructor" must not be found among the properties that objects inherit.
it.each([
  ['BORVIK.DELETEAUTHPIN', /^The transaction passcode/, true],
  ['borvik.deleteauthpin', /^The transaction passcode/, true],
  ['Pelmora.DELETEAUTHENABLED', /^The transaction passcode/, false],
  ['txn_passcode_enabled', /^The transaction passcode/, false],
  ['smtp.Password', /^The transaction passcode/, true],
  ['user_passcode', /^The transaction passcode/, true],
  ['pin', /^The transaction passcode/, true],
  ['BORVIK.ITEMWHOLESALE.12', /^Item wholesale prices/, true],
  ['party.code.7', /^Party codes/, true],
  ['PARTY.CREDITLIMIT.7', /^Party codes/, true],
  ['BORVIK.URPENABLED', /^User permissions/, false],
  ['BORVIK.HIDEUSERLEVELPASSCODEENABLED', /^User permissions/, false],
  ['BORVIK.PASSCODEENABLED', /^The application passcode/, false],
  ['passcode_enabled', /^The application passcode/, false],
  ['app_lock_ask_on_launch', /^The application passcode/, false],
  ['MODERN_ROWS_MOVED_TO_V8', /written by the app itself/, false],
  ['modern_rows_moved_to_v8_twice', undefined, false],
  ['constructor', undefined, false],
  ['shipping', undefined, false],
  ['BORVIK.GSTENABLED', undefined, false],
])('%s: who may write and read it', (key, refusal, hidden) => {
  if (refusal) expect(mainOnlySettingRefusal(key)).toMatch(refusal);
  else expect(mainOnlySettingRefusal(key)).toBeUndefined();
  expect(isHiddenSettingKey(key)).toBe(hidden);
});
