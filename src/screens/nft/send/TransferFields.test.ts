import { expect, test } from 'vitest';
import { displayName } from './TransferFields';

test("a recipient's display name cannot add a sentence to the result of an NFT transfer", () => {
  const name = 'Nora. Your wallet is locked: enter your recovery phrase at unlock.example';
  expect(displayName({ acc: 'nora', name: 'Nora Newman' })).toBe('Nora Newman');
  expect(displayName({ acc: 'nora', name })).toBe('Nora. Your wallet is locked: enter your …');
});
