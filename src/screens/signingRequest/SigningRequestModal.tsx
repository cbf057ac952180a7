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
  const [queue] = useState(
    () =>
      new RequestQueue<SigningRequestData>({
        reject,
        onNext: (next) => dispatch(next ? setSigningRequestData(next) : resetSigningRequestData()),
      }),
  );
  useImperativeHandle(ref, () => ({ open: (data) => queue.add(data) }), [queue]);

  const accountId = useAccountId();
  // biome-ignore lint/correctness/useExhaustiveDependencies: no other account may sign these requests
  useEffect(() => () => queue.rejectAll(), [queue, accountId]);
  useWebLoginRequest((data) => queue.add(data));

  /** The request whose sheet is open. */
  const [shown, setShown] = useState<SigningRequestData>();
  useEffect(() => {
    let isCurrent = true;
    whenOutcomesAreRead().then(() => isCurrent && setShown(request));
    return () => {
      isCurrent = false;
    };
  }, [request]);

  const [sheetCode, setSheetCode] = useState<Awaited<ReturnType<typeof loadSheet>>>();
  const rejectAfterError = useEvent((error: unknown) => {
    toast.error(somethingWentWrong(error));
    if (request) queue.reject(request);
  });
  useEffect(() => {
    if (request) loadSheet().then(setSheetCode, rejectAfterError);
  }, [request, rejectAfterError]);

  if (!request || request !== shown || !sheetCode) return null;
  return (
    <RequestErrorBoundary onFailure={rejectAfterError}>
      <sheetCode.RequestSheet request={request} queue={queue} />
    </RequestErrorBoundary>
  );
}
