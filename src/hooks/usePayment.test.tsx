import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { ONE_HOUR, ONE_SECOND } from '@/lib/time';
import { EKeychainErrors } from '@/platform/vault/secureStoreErrors';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { PaymentRestoredError } from '@/repositories/payments/lastPayments';
import {
  PaidEarlierError,
  type PaymentStatus,
  payOnce,
  payWithoutScreen,
} from '@/repositories/payments/payOnce';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { shownToasts, toast } from '@/services/feedback/toast';
import { screenForTests } from './screenForTests';
import { describeEarlierPayment, usePayment } from './usePayment';

afterEach(() => {
  vi.restoreAllMocks();
  toast.hideAll();
  currentConfirm.close();
  currentConfirm.closed();
});

const toasts = () => shownToasts.get().map(({ message }) => message);

function button(summary = '5 NVX to alice') {
  const screen = screenForTests();
  const { result, unmount } = renderHook(() => usePayment(), { wrapper: screen.wrapper });
  const fakes = { send: vi.fn(async () => {}), onPaid: vi.fn() };
  const send = () => {
    const sent = fakes.send();
    payWithoutScreen(); // Most tests do not call `payOnce`.
    return sent;
  };
  const press = () => result.current.pay({ ...fakes, send, summary });
  return { ...screen, ...fakes, unmount, press };
}

test('a press is ignored while another payment is running or the screen is not in front', async () => {
  const { press, send, onPaid, blur, unmount } = button();
  await act(() => Promise.all([press(), press()]));
  blur();
  await act(press);
  expect([send.mock.calls.length, onPaid.mock.calls.length]).toEqual([1, 1]);
  unmount();
});

test('only a cancelled Face ID needs no message', async () => {
  const { press, send, unmount } = button();
  send.mockRejectedValueOnce(new UserCancelledError(EKeychainErrors.UserCancelled));
  await act(press);
  expect(toasts()).toEqual([]);
  send.mockRejectedValueOnce(new UserCancelledError('The transaction was cancelled by the user'));
  await act(press);
  expect(toasts()).toEqual(['Sending error: The transaction was cancelled by the user']);
  unmount();
});

test('a dialog reports an unknown outcome, and a success after the screen was closed', async () => {
  const { press, send, onPaid, unmount } = button();
  send.mockRejectedValueOnce(new UnconfirmedError());
  await act(press);
  expect(currentConfirm.get()?.title).toBe('Outcome unknown');
  expect(toasts()).toEqual([]);

  // The user can do something about the refusal of the last attempt, although an earlier one is still open.
  send.mockRejectedValueOnce(Object.assign(new UnconfirmedError(), { reason: 'Too little gas' }));
  await act(press);
  expect(toasts()).toEqual(['Too little gas']);
  while (currentConfirm.get()) {
    currentConfirm.close();
    currentConfirm.closed();
  }

  await act(async () => {
    send.mockImplementationOnce(async () => {
      await Promise.resolve();
      unmount();
    });
    await press();
  });
  expect(onPaid).not.toHaveBeenCalled();
  // The user may be confirming another payment by now.
  const told = { title: 'Your transaction was sent', description: '5 NVX to alice' };
  expect(currentConfirm.get()).toMatchObject(told);
});

test('the message about an earlier payment names it, because it can be the rest after a test payment', async () => {
  const { press, send, blur, unmount } = button();
  vi.spyOn(Date, 'now').mockReturnValue(+new Date(2026, 11, 28, 9, 5));
  // The payment is made, but the user does not hear of it, and leaves the screen.
  const broadcast = async () => Promise.reject(new UnconfirmedError());
  const lookUp = vi.fn<() => Promise<PaymentStatus<string>>>(async () => ({ is: 'open' }));
  send.mockImplementation(() => payOnce(['rest'], async () => ({ broadcast, lookUp })).then());
  await act(press);
  currentConfirm.close();
  currentConfirm.closed();
  blur();
  lookUp.mockResolvedValue({ is: 'accepted', receipt: '' });

  const again = button('6 NVX to alice');
  again.send.mockImplementation(async () => {
    again.blur();
    await send();
  });
  await act(again.press);
  const told =
    /^5 NVX to alice\nDec 28, 2026 09:05 AM\n\n6 NVX to alice\nAn earlier.*this one was not sent/;
  expect(currentConfirm.get()?.description).toMatch(told);
  unmount();
  again.unmount();
});

test('who makes two equal payments learns which of them was made after all', () => {
  const textOf = (error: Error) => describeEarlierPayment(error)?.text;
  // Both have been made: the first one was reported as sent, and the second one as unknown.
  expect(textOf(new PaidEarlierError())).toContain('was not confirmed at first');
  // Only the first one has been made. It was reported as sent, and lost.
  expect(textOf(new PaymentRestoredError())).toContain('The network had lost');
});

test('the dialog about an unknown outcome names the payment if another page is in front', async () => {
  const { send, press, blur, unmount } = button();
  send.mockImplementationOnce(async () => {
    await Promise.resolve();
    blur();
    throw new UnconfirmedError();
  });
  await act(press);
  expect(currentConfirm.get()?.description).toMatch(/^5 NVX to alice/);
  unmount();
});

test.each([
  ['signed when the nodes respond slowly', 50 * ONE_SECOND, 1],
  ['not signed when the phone has slept since the press', ONE_HOUR, 0],
])('a payment is %s', async (_, waited, count) => {
  const { press, send, onPaid, unmount } = button();
  const broadcast = vi.fn(async () => 'receipt');
  const returnLater = Date.now() + waited;
  send.mockImplementationOnce(async () => {
    await payOnce(['nora', waited], async (beforeSigning) => {
      vi.spyOn(Date, 'now').mockReturnValue(returnLater);
      beforeSigning();
      return { broadcast, lookUp: async () => ({ is: 'open' }) };
    });
  });
  await act(press);
  expect([broadcast, onPaid].map(({ mock }) => mock.calls.length)).toEqual([count, count]);
  unmount();
});
