/*
 * Checks the initial ticks of the balance sheet through what its Select button returns. The sheet
 * is opened through its ref, as the amount screen does it, and nothing is ticked or unticked
 * before the button is pressed.
 */
import { BN } from '@libs/tavro-client/bn';
import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { SelectTavroStakingBalanceSourceModal } from './SelectTavroStakingBalanceSourceModal';

/**
 * Without a stakeableLocktime the output counts as unlocked in this test. The lock time is in
 * seconds, and 4,000,000,000 lies in the year 2096.
 */
const utxo = (id: string, coins: number, stakeableLocktime?: number): PChainUTXO => ({
  id,
  output: { typeID: 1, amount: new BN(coins), locktime: 0, threshold: 1, stakeableLocktime },
});

test('only unlocked outputs are ticked at first, and the Select button returns the ticked ones and their sum', async () => {
  const utxos = [utxo('locked', 40, 4_000_000_000), utxo('free', 2)];
  const account = { getUTXOs: () => utxos };
  const { store } = configureStore({ family: 'TAVRO', account } as unknown as RepositorySet);
  const sheet = createRef<{ open(): void }>();
  const onSelect = vi.fn();
  render(
    <Provider store={store}>
      <OverlayHost>
        <SelectTavroStakingBalanceSourceModal ref={sheet} onSelect={onSelect} />
      </OverlayHost>
    </Provider>,
  );
  act(() => sheet.current?.open());
  fireEvent.click(screen.getByTestId('BalanceSource-Button'));
  // The amounts 40 and 2 differ so that the sum reveals which outputs were counted: 42 would mean
  // that the locked one was ticked, too.
  await vi.waitFor(() => expect(onSelect).toHaveBeenCalledWith(new BN(2), utxos.slice(1)));
});
