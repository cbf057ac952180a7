import { render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { BackupWallet } from './BackupWallet';

vi.mock('./useKeyRecovery', () => ({ useKeyRecovery: () => ({ phrase: 'its phrase' }) }));

test.each([
  ['the same phrase', 'the first key', false],
  ['another phrase', 'the second key', true],
])('users with an account of %s learn whether it needs a backup of its own', (_, key, isTold) => {
  const currentAuth = { actor: 'carol', keys: ['the first key'] };
  const account = { currentAuth, allAuths: [currentAuth, { actor: 'carolbakery', keys: [key] }] };
  const store = { getState: () => ({ account }), subscribe: () => () => {}, dispatch: vi.fn() };
  const { wrapper } = screenForTests();
  const { unmount } = render(
    <Provider store={store as never}>
      <BackupWallet navigation={{} as never} route={{} as never} />
    </Provider>,
    { wrapper },
  );
  expect(screen.queryAllByText(/a phrase or key of their own/)).toHaveLength(isTold ? 1 : 0);
  unmount();
});
