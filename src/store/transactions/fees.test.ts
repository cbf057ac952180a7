import { BN } from '@libs/tavro-client/bn';
import { expect, onTestFinished, test, vi } from 'vitest';
import { toast } from '@/services/feedback/toast';
import type { EnabledCoin } from '@/types/assets';
import type { RepositorySet } from '@/types/repositories';
import { setActiveAssetActionCreator } from '../activeAsset/actions';
import { configureStore } from '../configureStore';
import { setEnabledCoinsActionCreator } from '../enabledCoins/actions';
import { selectNetwork } from '../selectors/testState';
import { getSendFee } from './fees';

const networks = { NORVIX: 'norvix', TAVRO: 'tavro', EVM: 'ethereum' } as const;

/** Returns the fee in whole coins, or the message of the error. */
function feeOn(
  family: keyof typeof networks,
  chain: string | undefined,
  transaction: object,
  coins: EnabledCoin[] = [],
) {
  selectNetwork(networks[family]);
  const { store } = configureStore({ family, transaction } as unknown as RepositorySet);
  store.dispatch(setActiveAssetActionCreator({ symbol: 'ANY', chain }));
  store.dispatch(setEnabledCoinsActionCreator(coins));
  // `chain` is the destination of a bridge withdrawal, the only payment on Norvix that has a fee.
  const query = { chain: 'Stellar', recipient: '0x1', sendingValue: new BN(1) };
  return store.dispatch(getSendFee(query)).then(
    ({ totalFee }) => totalFee.toFixed(),
    ({ message }) => message,
  );
}

const GWEI = 10n ** 9n;

test.each([
  [{ gasPrice: 2n * GWEI, gasLimit: 50_000n, maxFeePerGas: GWEI }, '0.0001'],
  [{ maxFeePerGas: 2n * GWEI, maxPriorityFeePerGas: GWEI }, '0.000063'],
  [{ gasPrice: GWEI, dataFee: 5_000n * GWEI }, '0.000026'],
  [{ maxFeePerGas: 2n * GWEI }, 'Cannot calculate gas parameters'],
  [{ gasPrice: 0n }, 'Cannot calculate gas parameters'],
])('the fee for the EVM fee data %o is "%s"', async (data, fee) => {
  expect(await feeOn('EVM', 'ethereum', { getFeeData: async () => data })).toBe(fee);
});

test.each([
  ['P', '0.002'],
  [undefined, 'Active asset not found'],
  ['Q', 'Something went wrong while getting the fee for Q'],
])('the fee on the Tavro chain %s is "%s"', async (chain, fee) => {
  expect(await feeOn('TAVRO', chain, { getTxFeeP: () => new BN(2_000_000) })).toBe(fee);
});

test.each([
  ['timeout', 0],
  ['gas required exceeds allowance (0)', 1],
])(
  'if the C-Chain estimate fails with "%s", the default gas limit is used and %d toasts are shown',
  async (reason, toasts) => {
    const showToast = vi.spyOn(toast, 'error').mockReturnValue('');
    const logged = vi.spyOn(debug, 'error').mockReturnValue();
    onTestFinished(() => [showToast, logged].forEach((spy) => void spy.mockRestore()));
    const transaction = {
      getAdjustedGasPrice: async () => new BN(1e9),
      estimateTransferGas: () => Promise.reject(new Error(reason)),
    };
    expect(await feeOn('TAVRO', 'C', transaction)).toBe('0.000021');
    expect(showToast).toHaveBeenCalledTimes(toasts);
  },
);

test('on the C-Chain the gas is estimated for the amount that is sent', async () => {
  const transaction = {
    getAdjustedGasPrice: async () => new BN(1e9),
    estimateTransferGas: async ({ amountBN }: { amountBN: BN }) => Number(amountBN.value) * 50_000,
  };
  expect(await feeOn('TAVRO', 'C', transaction)).toBe('0.00005');
});

test.each([
  ['0.1', '0.1'],
  ['0', 'Error while loading fee'],
  ['1e999', 'Error while loading fee'],
  ['0.1'.padEnd(100, '1'), 'Error while loading fee'],
])('the fee of a withdrawal for which the service quotes %s is "%s"', async (estimatedFee, fee) => {
  const transaction = { getWithdrawalFee: async () => ({ quoteId: '1', estimatedFee }) };
  const wallets = [{ chain: 'Stellar', symbol: 'ANY', network: 'xlm' }];
  const coins = [{ coin: 'ANY', xtokenSymbol: 'ANY', wallets }] as EnabledCoin[];
  expect(await feeOn('NORVIX', undefined, transaction, coins)).toBe(fee);
});

test('for a token that the bridge does not accept, the fee is an error and not zero', async () => {
  expect(await feeOn('NORVIX', undefined, {})).toBe('Error while loading fee');
});
