import { useEffect, useState } from 'react';
import { ONE_DAY } from '@/lib/time';
import { useRepositories } from '@/store/hooks';
import { EBlockchains } from '@/types/chains';
import type { RepositoriesTavro } from '@/types/repositories';

/**
 * Returns the price of TAVRO at 00:00 UTC on the day of `date`, a time in milliseconds since the epoch.
 * The result is undefined if the price history lacks that day, because another day's price would be
 * wrong.
 */
export async function getTavroPriceAtUnixTime(
  { tokens }: RepositoriesTavro,
  date: number,
  currency: string,
): Promise<number | undefined> {
  const midnight = date - (date % ONE_DAY);
  const history = await tokens.getPriceHistory(currency);
  return history.find(([time]) => time === midnight)?.[1];
}

/** Returns the price of TAVRO on the given date, or undefined as long as it is not known. */
export function useRewardDatePrice(date: number | undefined, currency: string): number | undefined {
  const repositories = useRepositories();
  const [found, setFound] = useState<{ currency: string; price?: number }>();
  useEffect(() => {
    if (!date || repositories.family !== EBlockchains.TAVRO) return;
    let isCurrent = true;
    getTavroPriceAtUnixTime(repositories, date, currency).then(
      (price) => isCurrent && setFound({ currency, price }),
      (error) => debug.error('The price on the day of a reward could not be read', error),
    );
    return () => {
      isCurrent = false;
    };
  }, [repositories, date, currency]);
  // After a change of currency, the old price must not show with the new currency's sign.
  return found?.currency === currency ? found.price : undefined;
}
