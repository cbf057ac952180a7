import { act, render } from '@testing-library/react';
import { createRef } from 'react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { signingRequestDataSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { MainContextProvider } from '@/navigation/mainContext';
import { noteRunningPayment } from '@/services/feedback/paymentOutcome';
import { configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import type { RepositorySet } from '@/types/repositories';
import type { SigningRequestData } from '@/types/signingRequests';
import { SigningRequestModal, type SigningRequestModalHandle } from './SigningRequestModal';

/** The camera sees the code of a request many times a second, until the request has opened. */
function Scanner({ onCode }: { onCode(): void }) {
  const acceptsCodes = useMainContextSelector(signingRequestDataSelector) === undefined;
  return <button type="button" onClick={() => acceptsCodes && onCode()} />;
}

test('a code is read once while its request waits for the outcome of a payment', () => {
  noteRunningPayment(new Promise(() => {}));
  const repositories = {} as RepositorySet;
  const { store, persistor } = configureStore(repositories);
  initCustomHooks({ repositories, persistor });
  const modal = createRef<SigningRequestModalHandle>();
  let codes = 0;
  function onCode() {
    codes += 1;
    modal.current?.open({ kind: 'webLogin', url: '' } as SigningRequestData);
  }
  const { getByRole } = render(
    <Provider store={store}>
      <MainContextProvider openSigningRequestModal={() => {}}>
        <Scanner onCode={onCode} />
        <SigningRequestModal ref={modal} />
      </MainContextProvider>
    </Provider>,
  );
  for (const _ of [1, 2]) act(() => getByRole('button').click());
  expect(codes).toBe(1);
});
