import { useState } from 'react';
import { usePayment } from '@/hooks/usePayment';
import { useDispatch } from '@/store/hooks';
import { reloadAfterTransaction } from '@/store/transactions/staking';

type Payment = Parameters<ReturnType<typeof usePayment>['pay']>[0];

/**
 * Handles a payment of a staking row. Its result is reported at once, but the row stays busy until
 * the balances have been reloaded.
 */
export function useStakingPayment() {
  const dispatch = useDispatch();
  const { pay, isPaying } = usePayment();
  const [isReloading, setReloading] = useState(false);

  const reload = async () => {
    setReloading(true);
    await dispatch(reloadAfterTransaction());
    setReloading(false);
  };
  const payAndReload = (payment: Payment) =>
    pay({
      ...payment,
      async send() {
        await payment.send();
        reload();
      },
    });
  return { pay: payAndReload, isBusy: isPaying || isReloading };
}
