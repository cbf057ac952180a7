import { useEffect, useState } from 'react';
import { ONE_DAY } from '@/lib/time';
import { useRepositories } from '@/store/hooks';
import { EBlockchains } from '@/types/chains';
import type { RepositoriesTavro } from '@/types/repositories';

/** What TAVRO cost at midnight UTC of the date's day. No other day stands in for it. */
export async function getTavroPriceAtUnixTime(
  { tokens }: RepositoriesTavro,
  date: number,
  currency: string,
): Promise<number | undefined> {
  const midnight = date - (date % ONE_DAY);
  const history = await tokens.getPriceHistory(currency);
  return history.find(([time]) => time === midnight)?.[1];
}

/** Absent without a date, and for as long as the price is not known. */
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
  // A price in dollars must never stand behind the sign of the euro.
  return (found?.currency === currency && found.price) || undefined;
}
