import { type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { useAccountId } from '@/hooks/useAccountId';
import { useEvent } from '@/hooks/useEvent';
import {
  resetSigningRequestData,
  setSigningRequestData,
  signingRequestDataSelector,
  useMainContextDispatch,
  useMainContextSelector,
} from '@/hooks/useMainContext';
import { getErrorMessage, somethingWentWrong } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import type { SigningRequestData } from '@/types/signingRequests';
import { RequestErrorBoundary } from './RequestErrorBoundary';
import { RequestQueue } from './requestQueue';
import { useWebLoginRequest } from './useWebLoginRequest';

export interface SigningRequestModalHandle {
  /** Shows the request after those that came before it. */
  open(request: SigningRequestData): void;
}

const loadSheet = () => import('./RequestSheet');

const reject = (request: SigningRequestData): Promise<void> =>
  loadSheet()
    .then(({ rejectRequest }) => rejectRequest(request))
    .catch((error) => debug.error('The site did not receive its response', getErrorMessage(error)));

/**
 * Shows requests as long as a user is signed in. The code of the sheet is loaded with the first
 * request.
 */
export function SigningRequestModal({ ref }: { ref: Ref<SigningRequestModalHandle> }) {
  const dispatch = useMainContextDispatch();
  const request = useMainContextSelector(signingRequestDataSelector);
  const [turn, setTurn] = useState(0);
  const [queue] = useState(
    () =>
      new RequestQueue<SigningRequestData>({
        reject,
        onTurn(next) {
          setTurn((count) => count + 1);
          dispatch(next ? setSigningRequestData(next) : resetSigningRequestData());
        },
      }),
  );
  useImperativeHandle(ref, () => ({ open: (data) => queue.add(data) }), [queue]);

  const account = useAccountId();
  // biome-ignore lint/correctness/useExhaustiveDependencies: what one account was asked, no other may sign
  useEffect(() => () => queue.rejectAll(), [queue, account]);
  useWebLoginRequest((data) => queue.add(data));

  const [code, setCode] = useState<Awaited<ReturnType<typeof loadSheet>>>();
  const refuse = useEvent((error: unknown) => {
    toast.error(somethingWentWrong(error));
    if (request) queue.reject(request);
  });
  useEffect(() => {
    if (request) loadSheet().then(setCode, refuse);
  }, [request, refuse]);

  if (!request || !code) return null;
  return (
    <RequestErrorBoundary key={turn} onFailure={refuse}>
      <code.RequestSheet request={request} queue={queue} />
    </RequestErrorBoundary>
  );
}
