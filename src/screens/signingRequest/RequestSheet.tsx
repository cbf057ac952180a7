import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { useEffect, useRef, useState } from 'react';
import { Sheet, type SheetScroll } from '@/components/UI/overlay/Sheet';
import { useAppContext } from '@/hooks/useAppContext';
import { describeEarlierPayment } from '@/hooks/usePayment';
import { getErrorMessage, getFailureText, somethingWentWrong } from '@/lib/errors';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { inform } from '@/services/feedback/inform';
import { holdToasts, toast, whenToastIsGone } from '@/services/feedback/toast';
import { useDispatch, useRepositories } from '@/store/hooks';
import { translate, useTranslation } from '@/translations/translate';
import { EModalTypes, type SigningRequestData } from '@/types/signingRequests';
import { AuthorizeButton } from './AuthorizeButton';
import { HeadControls } from './HeadControls';
import { Header } from './Header';
import { kindOf } from './kinds';
import { RequestErrorBoundary } from './RequestErrorBoundary';
import type { RequestQueue } from './requestQueue';

interface Props {
  request: SigningRequestData;
  queue: RequestQueue<SigningRequestData>;
}

/** Tells whether the request only connects a site or logs the user in, so that it cannot move money. */
const isConnection = (request: SigningRequestData): boolean =>
  request.kind === 'link' ? request.isIdentity : request.kind !== EModalTypes.SessionSignModal;

export const rejectRequest = (request: SigningRequestData) => kindOf(request).reject(request);

/**
 * The sheet of one request, from its opening to its response. Every way to close it except
 * "Authorize" rejects the request.
 */
export function RequestSheet({ request, queue }: Props) {
  // The texts of the request have to change with the language.
  useTranslation();
  const kind = kindOf(request);
  const requester = kind.useRequester(request);
  const fee = kind.useFee?.(request);
  const tools = {
    dispatch: useDispatch(),
    repositories: useRepositories(),
    app: useAppContext(),
    fee,
  };
  const isWaiting = fee !== undefined && !fee.quote;
  const scroll = useRef<SheetScroll>(null);
  // The fee appears above the screen if the user has scrolled to the end of the request meanwhile.
  useEffect(() => {
    if (!isWaiting) scroll.current?.showStart();
  }, [isWaiting]);
  const [decision, setDecision] = useState<'approved' | 'rejected' | 'disconnected'>();
  /** Only the first decision counts. */
  const decide = (newDecision: typeof decision) => setDecision((first) => first ?? newDecision);
  // Toasts wait while the sheet is open: a site could cause one to cover a part of its request.
  useEffect(() => (decision ? undefined : holdToasts()), [decision]);

  /** Removes the site, and rejects everything that waits from it. */
  async function disconnectSite() {
    await kind.disconnect?.(request, tools);
    queue.rejectWaiting(({ site }) => site === request.site);
    await kind.reject(request);
  }

  async function carryOut() {
    const work = decision === 'approved' ? kind.approve(request, tools) : disconnectSite();
    await work.catch(reportFailure);
    // The next sheet would hide the outcome, and a user who does not know that a payment has succeeded pays
    // again.
    if (!isConnection(request)) await whenToastIsGone();
  }

  function respond() {
    if (decision === 'rejected') return queue.reject(request);
    queue.handle(request, carryOut);
  }

  function rejectUnrenderable(error: unknown) {
    debug.error('A request could not be rendered', getErrorMessage(error));
    toast.error(somethingWentWrong(error));
    decide('rejected');
  }

  /**
   * Nobody can authorise what was below the edge of a small screen, or behind a site's long name. Each press shows only
   * the next part: a site could hide a payment in the middle of what scrolls past.
   */
  function authorize() {
    if (!scroll.current?.showNextPart()) decide('approved');
  }

  return (
    <Sheet
      isOpen={decision === undefined}
      onClose={() => decide('rejected')}
      onClosed={respond}
      label={requester.description ?? translate('signingRequest.authorize')}
      height={W_HEIGHT - STATUSBAR_HEIGHT}
      header={
        <HeadControls
          closeModal={() => decide('rejected')}
          disconnect={request.site ? () => decide('disconnected') : undefined}
        />
      }
      footer={
        <AuthorizeButton
          warning={requester.warning}
          isPayment={requester.isPayment}
          isWaiting={isWaiting}
          onPress={authorize}
        />
      }
      scroll={scroll}
      testID="SigningRequestModal"
    >
      <RequestErrorBoundary onFailure={rejectUnrenderable}>
        <Header {...requester} />
        <kind.Information request={request} fee={fee} />
      </RequestErrorBoundary>
    </Sheet>
  );
}

/**
 * Reports a failure after the sheet has closed. Otherwise the user would believe that the request
 * had succeeded.
 */
async function reportFailure(error: unknown): Promise<void> {
  const earlierPayment = describeEarlierPayment(error);
  if (earlierPayment) {
    await inform(earlierPayment.title, earlierPayment.text);
  } else if (error instanceof UnconfirmedError) {
    // A site may call its contract again with a new price, so repeating is not as safe as on the wallet's screens.
    await inform(translate('send.unconfirmed.title'), translate('signingRequest.unconfirmed'));
  } else if (!(error instanceof UserCancelledError)) {
    toast.error(getFailureText(error));
  }
}
