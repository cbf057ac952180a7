import { BN } from '@libs/tavro-client/bn';
import { NothingToImportError } from '@libs/tavro-client/kit/errors';
import { expect, onTestFinished, test, vi } from 'vitest';
import { PaidEarlierError } from '@/repositories/payments/payOnce';
import { whenOutcomesAreRead } from '@/services/feedback/paymentOutcome';
import { toastOptions } from '@/services/feedback/toast';
import type { RepositorySet } from '@/types/repositories';
import { setActiveAssetActionCreator } from '../activeAsset/actions';
import { configureStore } from '../configureStore';
import { selectNetwork } from '../selectors/testState';
import { sendTavroToken, sendTavroTokenCrossChain } from './tavroPayments';

function prepareMoveFromPToX() {
  selectNetwork('tavro');
  const transaction = {
    exportFromPChain: vi.fn(async (_: { amountBN: BN }) => {}),
    importToXChain: vi.fn(async () => {}),
  };
  const { store } = configureStore({
    family: 'TAVRO',
    transaction: { forCurrentWallet: () => transaction },
  } as unknown as RepositorySet);
  store.dispatch(setActiveAssetActionCreator({ symbol: 'TAVRO', chain: 'P' }));
  const fees = { exportFeeBN: new BN(1), importFeeBN: new BN(2) };
  const move = sendTavroTokenCrossChain(
    { destinationChain: 'X', amountBN: new BN(50), ...fees },
    {},
  );
  return { ...transaction, store, press: () => store.dispatch(move) };
}

test("a site's request waits for the second half of a move", async () => {
  await whenOutcomesAreRead();
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { importToXChain, press } = prepareMoveFromPToX();
  let end = () => {};
  importToXChain.mockReturnValueOnce(
    new Promise<void>((resolve) => {
      end = resolve;
    }),
  );
  const moving = press();
  await vi.advanceTimersByTimeAsync(0);
  const onRead = vi.fn();
  whenOutcomesAreRead().then(onRead);
  await vi.advanceTimersByTimeAsync(toastOptions.duration);
  expect(onRead).not.toHaveBeenCalled();
  end();
  await moving;
  await vi.advanceTimersByTimeAsync(toastOptions.duration);
  expect(onRead).toHaveBeenCalled();
});

test('after a failed import the next press only repeats the import, and fails if it finds no coins', async () => {
  const { exportFromPChain, importToXChain, press } = prepareMoveFromPToX();
  importToXChain.mockRejectedValueOnce(new NothingToImportError());
  importToXChain.mockRejectedValueOnce(new NothingToImportError());
  for (const _ of [1, 2]) await expect(press()).rejects.toThrow(NothingToImportError);
  await press();
  expect(exportFromPChain.mock.calls.map(([{ amountBN }]) => String(amountBN))).toEqual(['52']);
});

test('an earlier export is imported before the user is told about it', async () => {
  const { exportFromPChain, importToXChain, press } = prepareMoveFromPToX();
  exportFromPChain.mockRejectedValueOnce(new PaidEarlierError());
  importToXChain.mockRejectedValueOnce(new Error('Refused'));
  await expect(press()).rejects.toThrow('Refused');
  await expect(press()).rejects.toThrow(PaidEarlierError);
  expect(importToXChain).toHaveBeenCalledWith('P');
  await press();
  expect(exportFromPChain).toHaveBeenCalledTimes(2);
});

test('the import uses the chain of its export, even if the user selects another asset in the meantime', async () => {
  const { importToXChain, store, press } = prepareMoveFromPToX();
  const moving = press();
  store.dispatch(setActiveAssetActionCreator({ symbol: 'TAVRO', chain: 'C' }));
  await moving;
  expect(importToXChain).toHaveBeenCalledWith('P');
});

test('after a failed export nothing is imported, and the next press repeats the export', async () => {
  const { exportFromPChain, importToXChain, press } = prepareMoveFromPToX();
  exportFromPChain.mockRejectedValueOnce(new Error('Refused'));
  await expect(press()).rejects.toThrow('Refused');
  expect(importToXChain).not.toHaveBeenCalled();
  await press();
  expect(exportFromPChain).toHaveBeenCalledTimes(2);
});

test.each([
  ['P', 'Unable send token on P, you can use only X or C chains'],
  ['C', 'Gas price or gas limit not defined'],
])('an impossible payment on the %s-Chain fails with "%s"', async (chain, reason) => {
  const { store } = prepareMoveFromPToX();
  store.dispatch(setActiveAssetActionCreator({ symbol: 'TAVRO', chain }));
  const send = sendTavroToken({ recipient: '0x1', amountBN: new BN(1) });
  await expect(store.dispatch(send)).rejects.toThrow(reason);
});
