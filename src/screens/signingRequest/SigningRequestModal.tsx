import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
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
import { whenOutcomesAreRead } from '@/services/feedback/paymentOutcome';
import { toast } from '@/services/feedback/toast';
import type { SigningRequestData } from '@/types/signingRequests';
import { RequestErrorBoundary } from './RequestErrorBoundary';
import { RequestQueue } from './requestQueue';
import { useWebLoginRequest } from './useWebLoginRequest';

export interface SigningRequestModalHandle {
  /** Shows the request as soon as all earlier ones have been handled. */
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
  /** Counts the requests that were shown, so that each gets its own sheet. */
  const [requestNumber, setRequestNumber] = useState(0);
  const latest = useRef<SigningRequestData>(undefined);
  const [queue] = useState(
    () =>
      new RequestQueue<SigningRequestData>({
        reject,
        async onNext(next) {
          latest.current = next;
          dispatch(resetSigningRequestData());
          await whenOutcomesAreRead();
          if (!next || latest.current !== next) return;
          setRequestNumber((count) => count + 1);
          dispatch(setSigningRequestData(next));
        },
      }),
  );
  useImperativeHandle(ref, () => ({ open: (data) => queue.add(data) }), [queue]);

  const accountId = useAccountId();
  // biome-ignore lint/correctness/useExhaustiveDependencies: no other account may sign these requests
  useEffect(() => () => queue.rejectAll(), [queue, accountId]);
  useWebLoginRequest((data) => queue.add(data));

  const [sheetCode, setSheetCode] = useState<Awaited<ReturnType<typeof loadSheet>>>();
  const rejectAfterError = useEvent((error: unknown) => {
    toast.error(somethingWentWrong(error));
    if (request) queue.reject(request);
  });
  useEffect(() => {
    if (request) loadSheet().then(setSheetCode, rejectAfterError);
  }, [request, rejectAfterError]);

  if (!request || !sheetCode) return null;
  return (
    <RequestErrorBoundary key={requestNumber} onFailure={rejectAfterError}>
      <sheetCode.RequestSheet request={request} queue={queue} />
    </RequestErrorBoundary>
  );
}
