import { isRecord, UnconfirmedError } from '@libs/chain-api/rpcError';
import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';
import { getFailureText } from '@/lib/errors';
import {
  EarlierUnconfirmedError,
  leaveUnconfirmedPayments,
  PaidEarlierError,
  payFrom,
} from '@/repositories/payments/payOnce';
import { inform } from '@/services/feedback/inform';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { useEvent } from './useEvent';
import { useIsHere } from './useIsHere';

interface Payment {
  /** Signs and broadcasts. Nothing that can fail after the money has gone belongs here. */
  send(): Promise<unknown>;
  /** Opens the result. When the screen is gone by then, a toast tells the user instead. */
  onPaid?(): void;
  /** The toast for a refusal or a left PIN screen; without it "Sending error: " and the reason. */
  describeFailure?(reason: string): string;
  /** Takes that text in place of the toast, for as long as the screen is there to show it. */
  showFailure?(text: string): void;
}

/**
 * What stands behind a button that moves money. A press counts only while its screen is in front and
 * no other is running. An unknown outcome is never called a failure: it is told in a dialog, unless
 * the screen says `isUnconfirmed` itself (`hasNotice`).
 */
export function usePayment({ hasNotice = false } = {}) {
  const navigation = useContext(NavigationContext);
  const isHere = useIsHere();
  const [isPaying, setPaying] = useState(false);
  const [isUnconfirmed, setUnconfirmed] = useState(false);
  // State comes too late for two presses in one frame.
  const isRunning = useRef(false);
  const isInFront = () => isHere() && (navigation?.isFocused() ?? true);

  useEffect(() => {
    // The PIN screen covers this one in the middle of a payment: that is no leaving.
    const leave = () => {
      if (!isRunning.current) leaveUnconfirmedPayments();
    };
    const stop = navigation?.addListener('blur', leave);
    return () => {
      stop?.();
      leave();
    };
  }, [navigation]);

  function tellFailure(error: unknown, { describeFailure = sendingError, showFailure }: Payment) {
    const isHeldBack = error instanceof EarlierUnconfirmedError;
    const isUnknown = error instanceof UnconfirmedError && !isHeldBack;
    setUnconfirmed(isUnknown);
    if (error instanceof PaidEarlierError) {
      inform(translate('send.paidEarlier.title'), translate('send.paidEarlier.text'));
    } else if (isHeldBack) {
      inform(translate('send.heldBack.title'), translate('send.heldBack.text'));
    } else if (!isUnknown) {
      const show = (isHere() && showFailure) || toast.error;
      show(describeFailure(reasonOf(error)));
    } else if (!hasNotice || !isHere()) {
      inform(translate('send.unconfirmed.title'), translate('send.unconfirmed.text'));
    }
  }

  const pay = useEvent(async (payment: Payment): Promise<void> => {
    if (isRunning.current || !isInFront()) return;
    isRunning.current = true;
    setPaying(true);
    try {
      await payFrom(isInFront, payment.send);
    } catch (error) {
      return tellFailure(error, payment);
    } finally {
      isRunning.current = false;
      setPaying(false);
      if (!isHere()) leaveUnconfirmedPayments();
    }
    setUnconfirmed(false);
    if (isHere()) payment.onPaid?.();
    else toast.success(translate('send.completed'));
  });

  return { pay, isPaying, isUnconfirmed };
}

const sendingError = (reason: string) => `${translate('send.error')}: ${reason}`;

/** Services give their reason as `error`, beside a `message` that only names the status. */
function reasonOf(failure: unknown): string {
  const reason = isRecord(failure) && isRecord(failure.json) && failure.json.error;
  return typeof reason === 'string' && reason !== '' ? reason : getFailureText(failure);
}
