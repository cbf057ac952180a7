/*
 * Checks that `wantsToSwitchTo` resolves to false, instead of staying pending, when its dialog is
 * closed without a choice by the user.
 */
import { expect, test } from 'vitest';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { wantsToSwitchTo } from './mismatches';

test('a question that Android has replaced by another dialog is answered with no', async () => {
  const answer = wantsToSwitchTo('Optimism');
  // Other test files can have left dialogs open.
  while (currentConfirm.get()) {
    currentConfirm.close();
    currentConfirm.closed();
  }
  expect(await answer).toBe(false);
});
