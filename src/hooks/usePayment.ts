import { RpcError, UnconfirmedError } from '@libs/chain-api/rpcError';
import { isObject } from '@libs/http/isObject';
import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';
import { getErrorMessage, getFailureText } from '@/lib/errors';
import { DETAIL_DATE, ONE_MINUTE, time } from '@/lib/time';
import { EKeychainErrors } from '@/platform/vault/secureStoreErrors';
import { EarlierLostError } from '@/repositories/payments/evmSender';
import { PaymentRestoredError } from '@/repositories/payments/lastPayments';
import {
  EarlierUnconfirmedError,
  noteThatUserHasLeft,
  PaidEarlierError,
  payFromScreen,
} from '@/repositories/payments/payOnce';
import { inform } from '@/services/feedback/inform';
import { noteRunningPayment } from '@/services/feedback/paymentOutcome';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { useEvent } from './useEvent';
import { useIsMounted } from './useIsMounted';

/**
 * Nothing is signed later than this after the press. A payment fails earlier even if no node responds. So the device
 * must have slept meanwhile, and the user may have paid in another way.
 */
const MAX_WAIT_MS = 2 * ONE_MINUTE;

interface Payment {
  /**
   * Signs and broadcasts the transaction. Work that can fail after the money has gone does not
   * belong here.
   */
  send(): Promise<unknown>;
  /**
   * Opens the result screen. If the payment's screen has been closed by then, a dialog tells the
   * user instead.
   */
  onPaid?(): void;
  /**
   * Names the payment: "5 NVX to alice". Messages contain it if the payment's screen has been closed.
   */
  summary?: string;
  /**
   * Returns the toast's text for a failure or a cancelled PIN screen. The default is "Sending
   * error: " and the reason.
   */
  describeFailure?(reason: string): string;
  /** Shows the text of the failure in place of the toast, as long as the screen is mounted. */
  showFailure?(text: string): void;
}

/**
 * Handles a button that moves money. A press counts only while its screen is in front and no other
 * payment is running. An unknown outcome is never called a failure: a dialog says that it is
 * unknown, unless the screen shows `isUnconfirmed` itself (`hasUnconfirmedNotice`).
 */
export function usePayment({ hasUnconfirmedNotice = false } = {}) {
  const navigation = useContext(NavigationContext);
  const isMounted = useIsMounted();
  const [isPaying, setPaying] = useState(false);
  const [isUnconfirmed, setUnconfirmed] = useState(false);
  // React's state changes too late to stop a second press in the same frame.
  const isRunning = useRef(false);
  const isInFront = () => isMounted() && (navigation?.isFocused() ?? true);

  useEffect(() => {
    // After the user has left the screen, the same press may mean a new payment. The PIN screen that
    // opens during a payment does not count as leaving.
    const leave = () => {
      if (!isRunning.current) noteThatUserHasLeft();
    };
    const stop = navigation?.addListener('blur', leave);
    return () => {
      stop?.();
      leave();
    };
  }, [navigation]);

  /** The user may be looking at another payment by now. */
  const nameAfterLeaving = ({ summary }: Payment, text: string) =>
    isInFront() || !summary ? text : `${summary}\n${text}`.trim();

  function reportFailure(error: unknown, payment: Payment) {
    const { describeFailure = sendingError, showFailure } = payment;
    const earlierPayment = describeEarlierPayment(error, (text) => nameAfterLeaving(payment, text));
    const isUnknown = error instanceof UnconfirmedError && !earlierPayment;
    setUnconfirmed(isUnknown);
    if (isUnknown && error.reason) {
      toast.error(nameAfterLeaving(payment, error.reason));
    }
    if (earlierPayment) {
      inform(earlierPayment.title, earlierPayment.text);
    } else if (!isUnknown) {
      // Nobody needs a message after pressing "Cancel" in the iPhone's dialog.
      if (getErrorMessage(error) === EKeychainErrors.UserCancelled) return;
      const show = (isMounted() && showFailure) || toast.error;
      show(nameAfterLeaving(payment, describeFailure(reasonOf(error))));
    } else if (!hasUnconfirmedNotice || !isMounted()) {
      const text = translate('send.unconfirmed.text');
      inform(translate('send.unconfirmed.title'), nameAfterLeaving(payment, text));
    }
  }

  const pay = useEvent(async (payment: Payment): Promise<void> => {
    if (isRunning.current || !isInFront()) return;
    isRunning.current = true;
    setPaying(true);
    const pressedAt = Date.now();
    const isExpected = () => isInFront() && Date.now() - pressedAt < MAX_WAIT_MS;
    try {
      await payFromScreen(isExpected, payment.send, payment.summary);
    } catch (error) {
      return reportFailure(error, payment);
    } finally {
      // An earlier press can have made the payment, and then nothing is broadcast.
      noteRunningPayment();
      isRunning.current = false;
      setPaying(false);
      if (!isMounted()) noteThatUserHasLeft();
    }
    setUnconfirmed(false);
    if (isMounted()) payment.onPaid?.();
    // A toast could appear just before the user presses the button again, and nobody would have read it.
    else inform(translate('send.sent'), nameAfterLeaving(payment, ''));
  });

  return { pay, isPaying, isUnconfirmed };
}

/**
 * Returns the message for a press that has made no payment because of an earlier one. `withName` can add the name of the
 * payment that was not made to the sentence about it. Below the title its name would read as that of the earlier one.
 */
export function describeEarlierPayment(error: unknown, withName = (text: string) => text) {
  if (error instanceof PaidEarlierError) {
    // The amount and the time tell this payment from others to the same recipient.
    const madeAt = error.madeAt && time(error.madeAt).format(DETAIL_DATE);
    const earlier = [error.summary, madeAt].filter(Boolean).join('\n');
    const isRestored = error instanceof PaymentRestoredError;
    // Who makes two equal payments has to know which one is meant.
    const text = translate(isRestored ? 'send.paidEarlier.restored' : 'send.paidEarlier.text');
    return {
      title: translate('send.paidEarlier.title'),
      text: `${earlier}\n\n${withName(text)}`.trim(),
    };
  }
  if (error instanceof EarlierUnconfirmedError) {
    const text = withName(translate('send.heldBack.text'));
    return { title: translate('send.heldBack.title'), text };
  }
  if (error instanceof EarlierLostError) {
    return { title: translate('send.earlierLost.title'), text: withName(error.message) };
  }
}

export const sendingError = (reason: string) => `${translate('send.error')}: ${reason}`;

/**
 * Returns the reason of a failure. Services give it as `error`, beside a `message` that only names
 * the status.
 */
function reasonOf(failure: unknown): string {
  const reason = isObject(failure) && isObject(failure.json) && failure.json.error;
  const hasReason = typeof reason === 'string' && reason !== '';
  return getFailureText(hasReason ? new RpcError({ error: reason }) : failure);
}
