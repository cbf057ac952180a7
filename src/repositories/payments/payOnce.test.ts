import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { expect, test, vi } from 'vitest';
import {
  EarlierUnconfirmedError,
  noteThatUserHasLeft,
  PaidEarlierError,
  type PaymentStatus,
  payFromScreen,
  payOnce,
  receiptIfPaidEarlier,
  type Sign,
} from './payOnce';

type Outcome = 'accepted' | 'refused' | 'unknown';
type Status = PaymentStatus<string>['is'] | 'down';

/**
 * Simulates a network with these results. A payment is looked up after each broadcast without a success, and
 * before each later press. The receipt contains the number of the signature.
 */
function networkWith(broadcasts: Outcome[], statuses: Status[] = []) {
  const purpose = [crypto.randomUUID()];
  const sign = vi.fn(async () => {
    const receipt: string = `signature ${sign.mock.calls.length}`;
    return {
      async broadcast() {
        const outcome = broadcasts.shift();
        if (outcome === 'accepted') return receipt;
        throw outcome === 'unknown' ? new UnconfirmedError() : new Error('refused');
      },
      async lookUp(): Promise<PaymentStatus<string>> {
        const is = statuses.shift() ?? 'down';
        if (is === 'down') throw new Error('down');
        return { is, receipt };
      },
    };
  });
  const press = (amount = 5n) =>
    payOnce([...purpose, amount], sign, purpose).catch((error) => {
      if (error instanceof EarlierUnconfirmedError) return 'held back';
      if (error instanceof PaidEarlierError) return 'paid earlier';
      return error instanceof UnconfirmedError ? 'unknown' : 'refused';
    });
  return { sign, press };
}

test('presses that overlap pay once, a later one pays again', async () => {
  const { press } = networkWith(['accepted', 'accepted']);
  expect(await Promise.all([press(), press()])).toEqual(['signature 1', 'signature 1']);
  expect(await press()).toBe('signature 2');
});

test.each<[string, Outcome[], Status[], string[]]>([
  ['was refused', ['refused', 'accepted'], ['refused', 'refused'], ['refused', 'signature 1']],
  ['was refused as a copy', ['refused'], ['accepted'], ['signature 1']],
  [
    'was refused, but arrives later',
    ['refused'],
    ['refused', 'accepted'],
    ['refused', 'signature 1'],
  ],
  [
    'was refused, and may still arrive',
    ['refused'],
    ['down', 'accepted'],
    ['unknown', 'signature 1'],
  ],
  ['arrived late', ['unknown'], ['open', 'accepted'], ['unknown', 'signature 1']],
  ['never arrived', ['unknown', 'accepted'], ['open', 'open'], ['unknown', 'signature 1']],
  ['has expired', ['unknown', 'accepted'], ['open', 'void'], ['unknown', 'signature 2']],
  [
    'arrives during the next press',
    ['unknown', 'refused'],
    ['open', 'open', 'accepted'],
    ['unknown', 'signature 1'],
  ],
  [
    'is refused while its status is unknown',
    ['unknown', 'refused', 'accepted'],
    ['down', 'down', 'open', 'open'],
    ['unknown', 'unknown', 'signature 1'],
  ],
])(
  'after a payment that %s, the next presses pay once',
  async (_, broadcasts, statuses, expected) => {
    const { press } = networkWith(broadcasts, statuses);
    for (const result of expected) expect(await press()).toBe(result);
    expect(broadcasts).toEqual([]);
  },
);

test('a payment that was refused is signed anew after the user has left its screen', async () => {
  const { press } = networkWith(['refused', 'accepted'], ['refused', 'refused']);
  expect(await press()).toBe('refused');
  noteThatUserHasLeft();
  expect(await press()).toBe('signature 2');
});

test('a payment that went through before the user left is not reported as a new one', async () => {
  const { press } = networkWith(['unknown', 'accepted'], ['open', 'accepted']);
  expect(await press()).toBe('unknown');
  noteThatUserHasLeft();
  expect(await press()).toBe('paid earlier');
  expect(await press()).toBe('signature 2');
});

test('a payment is not called an earlier one because the user leaves while it is looked up', async () => {
  const sign: Sign<string> = async (beforeSigning) => {
    beforeSigning();
    const lookUp = async () => {
      noteThatUserHasLeft();
      return { is: 'accepted', receipt: 'paid' } as const;
    };
    return { broadcast: () => Promise.reject(new UnconfirmedError()), lookUp };
  };
  expect(await payOnce([crypto.randomUUID()], sign)).toBe('paid');
});

test('a site gets the receipt of an earlier payment, but not that of another day', () => {
  const earlier = (age: number) => new PaidEarlierError(Date.now() - age, 'receipt');
  expect(receiptIfPaidEarlier(earlier(60_000))).toBe('receipt');
  expect(() => receiptIfPaidEarlier(earlier(20 * 3_600_000))).toThrow(PaidEarlierError);
});

test('the user learns when the earlier payment was made', async () => {
  const { sign } = networkWith(['unknown'], ['open', 'accepted']);
  const press = () => payOnce(['rent'], sign);
  const now = vi.spyOn(Date, 'now').mockReturnValue(1000);
  await expect(press()).rejects.toThrow(UnconfirmedError);
  noteThatUserHasLeft();
  now.mockReturnValue(2000);
  await expect(press()).rejects.toMatchObject({ name: 'PaidEarlierError', madeAt: 1000 });
  now.mockRestore();
});

test.each<[string, Status, string[]]>([
  ['went through', 'accepted', ['paid earlier', 'signature 2']],
  ['could still go through', 'open', ['held back', 'signature 2']],
  ['cannot be looked up', 'down', ['held back', 'signature 2']],
  ['has expired', 'void', ['signature 2']],
])(
  'after a payment that %s, another amount is paid, if necessary after a warning',
  async (_, status, expected) => {
    const { press } = networkWith(['unknown', 'accepted'], ['open', status]);
    expect(await press()).toBe('unknown');
    for (const result of expected) expect(await press(6n)).toBe(result);
  },
);

test('a changed payment is held back while the first one is running', async () => {
  const { press } = networkWith(['accepted']);
  expect(await Promise.all([press(), press(6n)])).toEqual(['signature 1', 'held back']);
});

test.each([
  ['a user who has left after the warning gets it again', true, 'held back'],
  [
    'the next request of a site is the second press that the warning asks for',
    false,
    'signature 2',
  ],
])('%s', async (_, isOwn, expected) => {
  const { press } = networkWith(['unknown', 'accepted']);
  const pay = (amount: bigint) =>
    isOwn
      ? payFromScreen(
          () => true,
          () => press(amount),
        )
      : press(amount);
  expect(await pay(5n)).toBe('unknown');
  expect(await pay(6n)).toBe('held back');
  noteThatUserHasLeft();
  expect(await pay(6n)).toBe(expected);
});

test.each<[string, Status, string]>([
  ['could still go through', 'open', 'unknown'],
  ['has expired', 'void', 'paid earlier'],
])(
  'if the first payment is found when a second one %s, the second one ends with the right outcome',
  async (_, status, expected) => {
    const { press } = networkWith(
      ['unknown', 'unknown'],
      ['open', 'open', 'open', 'accepted', status],
    );
    expect(await press()).toBe('unknown');
    expect(await press(6n)).toBe('held back');
    expect(await press(6n)).toBe(expected);
  },
);

test('a payment that calls `payOnce` too late to know its screen fails its tests', async () => {
  const report = vi.spyOn(Promise, 'reject').mockResolvedValue(undefined as never);
  const payment = { broadcast: async () => 'paid', lookUp: async () => ({ is: 'open' }) as const };
  const pay = () => payOnce([crypto.randomUUID()], async () => payment);
  await payFromScreen(() => true, pay);
  expect(report).not.toHaveBeenCalled();
  await payFromScreen(
    () => true,
    () => Promise.resolve().then(pay),
  );
  expect(report).toHaveBeenCalledOnce();
  report.mockRestore();
});

test('the next attempt learns which ones it has to exclude, and its own failure says nothing about them', async () => {
  let is: 'refused' | 'open' = 'refused';
  const sign = vi.fn<Sign<string>>(async (_, open) => {
    if (open.length === 2) throw new Error('Insufficient funds');
    const broadcast = () => Promise.reject(new Error('No room'));
    return { isExclusive: true, broadcast, lookUp: async () => ({ is }) };
  });
  const press = () => payOnce([identity], sign);
  const identity = crypto.randomUUID();
  for (const _ of [1, 2]) await expect(press()).rejects.toThrow('No room');
  await expect(press()).rejects.toThrow('Insufficient funds');
  is = 'open';
  await expect(press()).rejects.toThrow(UnconfirmedError);
  const pressChanged = () => payOnce([identity, 'another memo'], sign, [identity]);
  await expect(pressChanged()).rejects.toThrow(UnconfirmedError);
  expect(sign.mock.calls.map(([, open]) => open.length)).toEqual([0, 1, 2, 2, 2]);
});

test('a payment is cancelled if its screen closes before the signing starts', async () => {
  const purpose = [crypto.randomUUID()];
  let finishBuilding = () => {};
  const building = new Promise<void>((resolve) => {
    finishBuilding = resolve;
  });
  const signed: { amount: number; fee: number }[] = [];
  const press = (amount: number, fee: number, isInFront: () => boolean) => {
    const sign: Sign<number> = async (beforeSigning) => {
      await building;
      beforeSigning();
      signed.push({ amount, fee });
      const broadcast = vi.fn(async () => amount).mockRejectedValueOnce(new UnconfirmedError());
      return { broadcast, lookUp: async () => ({ is: 'open' }) };
    };
    return payFromScreen(isInFront, () => payOnce([...purpose, amount], sign, purpose)).catch(
      (error) => error.name,
    );
  };

  let isFirstInFront = true;
  const left = [press(1000, 1, () => isFirstInFront)];
  isFirstInFront = false;
  left.push(press(5, 1, () => false));
  // Neither cancelled payment blocks the next one, even if only the fee differs.
  const next = press(5, 0, () => true);
  finishBuilding();
  const cancelled = 'UserCancelledError';
  expect(await Promise.all([...left, next])).toEqual([cancelled, cancelled, 'UnconfirmedError']);
  expect(await press(5, 0, () => true)).toBe(5);
  expect(signed).toEqual([{ amount: 5, fee: 0 }]);
});

test('a payment is not cancelled because the screen of an earlier press has closed', async () => {
  const sign: Sign<string> = async (beforeSigning) => {
    beforeSigning();
    return { broadcast: async () => 'paid', lookUp: async () => ({ is: 'open' }) };
  };
  const pay = () => payOnce([crypto.randomUUID()], sign);
  await expect(payFromScreen(() => false, pay)).rejects.toThrow('rejected');
  expect(await pay()).toBe('paid');
});

test('after the user has left a running payment, an equal one is not reported as made', async () => {
  let isHere = true;
  let arrive = () => {};
  const sign = vi.fn<Sign<string>>(async (beforeSigning) => {
    beforeSigning();
    const broadcast = () => new Promise<string>((done) => (arrive = () => done('paid')));
    return { broadcast, lookUp: async () => ({ is: 'open' }) };
  });
  const identity = [crypto.randomUUID()];
  const first = payFromScreen(
    () => isHere,
    () => payOnce(identity, sign),
  );
  await vi.waitFor(() => expect(sign).toHaveBeenCalled());
  isHere = false;
  const second = payFromScreen(
    () => true,
    () => payOnce(identity, sign),
  );
  arrive();
  await expect(second).rejects.toThrow(PaidEarlierError);
  expect(await first).toBe('paid');
  expect(sign).toHaveBeenCalledOnce();
});

test.each(['accepted', 'void'] as const)(
  'a slow look-up that finds an attempt %s does not make the wallet forget a newer one',
  async (is) => {
    const settled: PaymentStatus<string> = { is, receipt: 'first' };
    let respondSlowly = () => {};
    const slow = new Promise<PaymentStatus<string>>((resolve) => {
      respondSlowly = () => resolve(settled);
    });
    const lookUp = vi.fn(async (): Promise<PaymentStatus<string>> => ({ is: 'open' }));
    lookUp
      .mockResolvedValueOnce({ is: 'open' })
      .mockReturnValueOnce(slow)
      .mockResolvedValueOnce(settled);
    const broadcast = () => Promise.reject(new UnconfirmedError());
    const sign = vi.fn<Sign<string>>(async (beforeSigning) => {
      beforeSigning();
      return { broadcast, lookUp };
    });
    let screen = 0;
    const press = (amount: number, on = screen) =>
      payFromScreen(
        () => on === screen,
        () => payOnce([is, amount], sign, [is]),
      ).catch((error: Error) => error.name);

    expect(await press(1)).toBe('UnconfirmedError');
    noteThatUserHasLeft();
    const left = press(2);
    screen++;
    if (is === 'accepted') expect(await press(1)).toBe('PaidEarlierError');
    expect(await press(1)).toBe('UnconfirmedError');
    respondSlowly();
    await left;
    sign.mockClear();
    expect(await press(1)).toBe('UnconfirmedError');
    expect(sign).not.toHaveBeenCalled();
  },
);

test('if the user leaves and presses again during a look-up, only the newer press reports the earlier payment', async () => {
  const statuses: PaymentStatus<string>[] = [{ is: 'open' }];
  const sign = vi.fn<Sign<string>>(async () => ({
    broadcast: () => Promise.reject(new UnconfirmedError()),
    lookUp: async () => statuses.shift() ?? { is: 'accepted', receipt: 'first' },
  }));
  const identity = [crypto.randomUUID()];
  let screen = 0;
  const press = (on = screen) =>
    payFromScreen(
      () => on === screen,
      () => payOnce(identity, sign),
    ).catch((error: Error) => error.name);

  expect(await press()).toBe('UnconfirmedError');
  noteThatUserHasLeft();
  const left = press();
  screen++;
  expect(await Promise.all([left, press()])).toEqual(['UserCancelledError', 'PaidEarlierError']);
  expect(sign).toHaveBeenCalledOnce();
});
