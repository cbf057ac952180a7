/*
 * Checks, as two tables, how the send flow reads its route params and how it classifies a payment
 * by network, chain and recipient.
 */
import { expect, test } from 'vitest';
import { selectNetwork } from '@/store/selectors/testState';
import type { ChainName } from '@/types/chains';
import type { SendAssetRouteParams } from '@/types/routes';
import { isParamsFromScanner, isTavroCrossChainParams, useTransactionType } from './sendFlow';

const scanned: SendAssetRouteParams = {
  initialRoute: 'SelectAmount',
  chain: 'Norvix',
  recipient: { acc: 'alice' },
};

// A chain key that holds undefined still counts as present, while the second row lacks the key and
// is therefore incomplete. The recipient needs a value, not just a key.
test.each<[params: Partial<SendAssetRouteParams> | undefined, atAmount: boolean, isMove: boolean]>([
  [undefined, false, false],
  [{ initialRoute: 'SelectAmount', recipient: { acc: 'C' } }, false, false],
  [{ ...scanned, recipient: undefined }, false, false],
  [scanned, true, false],
  [{ ...scanned, chain: undefined }, true, false],
  [{ ...scanned, chain: 'X', recipient: { acc: 'C' } }, true, true],
])(
  'the send flow with %j opens at the amount: %s, moves own coins: %s',
  (params, atAmount, isMove) => {
    expect(isParamsFromScanner(params)).toBe(atAmount);
    expect(isTavroCrossChainParams(params)).toBe(isMove);
  },
);

test.each<[ChainName, chain: string, acc: string, kind: string[]]>([
  ['norvix', 'Norvix', 'alice', ['isNorvixChain']],
  ['norvix', 'Ethereum', '0x1', ['isNorvixCrossChain', 'isCrossChain']],
  ['tavro', 'X', 'P', ['isTavroCrossChain', 'isCrossChain']],
  ['tavro', 'X', 'X-tavro1abc', []],
  ['ethereum', 'Ethereum', '0x1', []],
])('on %s a payment over %s to %s is %j', (network, chain, acc, kind) => {
  // The network comes first, because useTransactionType reads the current wallet when it is
  // called. It uses no React state, so it runs here without a component.
  selectNetwork(network);
  const flags = Object.entries(useTransactionType(chain, { acc }));
  // The names keep the order of the returned object, so isCrossChain comes last.
  expect(flags.filter(([, isSet]) => isSet).map(([name]) => name)).toEqual(kind);
});
