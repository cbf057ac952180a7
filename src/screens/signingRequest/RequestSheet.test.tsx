import { render, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, test, vi } from 'vitest';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { Text } from '@/components/UI/Text';
import { AppContext, type AppContextValue } from '@/hooks/useAppContext';
import { toast } from '@/services/feedback/toast';
import { configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import type { RepositorySet } from '@/types/repositories';
import type { SigningRequestData } from '@/types/signingRequests';
import { RequestSheet } from './RequestSheet';
import { RequestQueue } from './requestQueue';

vi.mock('./kinds', () => ({
  kindOf: () => ({
    useRequester: () => ({ title: 'A site' }),
    Information() {
      throw new Error('Too much');
    },
  }),
}));

afterEach(() => toast.hideAll());

test('a request that cannot be rendered is rejected, and the page below it is still shown', async () => {
  const request = { kind: 'webLogin', url: '' } as SigningRequestData;
  const reject = vi.fn();
  const queue = new RequestQueue<SigningRequestData>({ reject, onNext() {} });
  queue.add(request);
  const repositories = {} as RepositorySet;
  const { store, persistor } = configureStore(repositories);
  initCustomHooks({ repositories, persistor });
  const { getByText } = render(
    <AppContext value={{} as AppContextValue}>
      <Provider store={store}>
        <OverlayHost>
          <Text>The page</Text>
          <RequestSheet request={request} queue={queue} />
        </OverlayHost>
      </Provider>
    </AppContext>,
  );
  await waitFor(() => expect(reject).toHaveBeenCalledExactlyOnceWith(request));
  getByText('The page');
});
