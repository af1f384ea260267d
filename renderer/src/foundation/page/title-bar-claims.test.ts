import { expect, test } from 'vitest';
import { claimShellHeader, topHeader } from './shell-header';
import { appMenuFor, claimTitleBar, currentTitleBarOwner, hasShellClaim, hasTitleBarClaim } from './title-bar-claims';

const top = () => {
  const owner = currentTitleBarOwner();
  return [owner.kind === 'strip' ? owner.tone : 'frame', appMenuFor(owner, hasTitleBarClaim()), hasShellClaim()];
};

test('the newest claim decides the top of the window and the application menu', () => {
  expect(top()).toEqual(['canvas', 'login', false]);
  const releaseSetUp = claimTitleBar({ kind: 'strip', tone: 'dark' });
  expect(top()).toEqual(['dark', 'login', false]);
  releaseSetUp();

  const releaseFrame = claimTitleBar({ kind: 'shell' });
  expect(top()).toEqual(['frame', 'default', true]);
  const releaseGate = claimTitleBar({ kind: 'strip', tone: 'canvas' });
  const releaseSecondGate = claimTitleBar({ kind: 'strip', tone: 'canvas' });
  expect(top()).toEqual(['canvas', 'help', true]);
  releaseGate();
  expect(top()).toEqual(['canvas', 'help', true]);
  releaseSecondGate();
  expect(top()).toEqual(['frame', 'default', true]);
  releaseFrame();
});

test('the header that claimed last is on top, without a second entry', () => {
  claimShellHeader('list');
  const releaseDialog = claimShellHeader('dialog');
  const releaseList = claimShellHeader('list');
  expect(topHeader()).toBe('list');
  releaseList();
  expect(topHeader()).toBe('dialog');
  releaseDialog();
  expect(topHeader()).toBeUndefined();
});
