/*
 * Checks which date the confirmation step shows when selected outputs are locked. The choices of
 * the earlier steps are put directly into the delegation context, so no other step has to be
 * rendered.
 */
import { BN } from '@libs/tavro-client/bn';
import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import { HeaderHeightContext } from '@react-navigation/elements';
import { render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import { selectNetwork } from '@/store/selectors/testState';
import type { RepositorySet } from '@/types/repositories';
import type { DelegateScreenProps } from '@/types/routes';
import { DelegateContext } from './delegateContext';
import { TavroStakingConfirm } from './TavroStakingConfirm';

/**
 * Builds an output that is locked until 1 June of the year, as months count from 0. Date.UTC gives
 * milliseconds and the lock time is in seconds, hence the division.
 */
const until = (year: number): PChainUTXO => {
  const stakeableLocktime = Date.UTC(year, 5, 1) / 1000;
  return {
    id: String(year),
    output: { typeID: 1, amount: new BN(40), locktime: 0, threshold: 1, stakeableLocktime },
  };
};

// The delegation ends in 2030 in both cases. A lock until 2020 ends earlier and changes nothing,
// while one until 2099 outlasts the delegation and determines the date. The patterns fix only the
// year, so the time zone of the machine does not matter.
test.each([
  ['the end of the delegation', [until(2020)], /^\w+ \d+, 2030 /],
  ['the lock of a selected output that ends later', [until(2020), until(2099)], /^\w+ \d+, 2099 /],
])('the confirmation shows %s', (_, utxos, date) => {
  selectNetwork('tavro-test');
  const repositories = { family: 'TAVRO', networkID: 1 } as unknown as RepositorySet;
  const { store, persistor } = configureStore(repositories);
  initCustomHooks({ repositories, persistor });
  const validator = { nodeID: 'NodeID-a', fee: 2 } as ComposedValidator;
  const choices = { validator, amount: '40', rewardRecipient: 'P-tavro1', utxos };
  const endDate = Date.UTC(2030, 5, 1);
  render(
    <Provider store={store}>
      <DelegateContext value={{ ...choices, endDate, setContext: () => {} }}>
        <HeaderHeightContext value={0}>
          <TavroStakingConfirm {...({} as DelegateScreenProps)} />
        </HeaderHeightContext>
      </DelegateContext>
    </Provider>,
    { wrapper: screenForTests().wrapper },
  );
  // The length also rules out that the same date appears twice.
  expect(screen.getAllByText(date)).toHaveLength(1);
});
