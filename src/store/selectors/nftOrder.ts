import { EOrderTypes, ESortTypes } from '@/types/enums';
import type { NftTemplateRecord } from '@/types/nft';
import { buildPriceWithPrecision } from './nftPrices';

type Compare = (a: NftTemplateRecord, b: NftTemplateRecord) => number;

const priceOf = ({ price }: NftTemplateRecord): number =>
  buildPriceWithPrecision(price?.suggested_median, price?.token.token_precision) ?? 0;
const nameOf = ({ immutable_data }: NftTemplateRecord): string => immutable_data.name ?? '';

/** These functions sort in ascending order. Prices in different tokens are compared without conversion. */
const comparisons: Record<ESortTypes, Compare> = {
  [ESortTypes.Id]: (a, b) => Number(a.template_id) - Number(b.template_id),
  [ESortTypes.Price]: (a, b) => priceOf(a) - priceOf(b),
  [ESortTypes.Alphabetical]: (a, b) => nameOf(a).localeCompare(nameOf(b)),
};

/** Returns a sorted copy, or an unsorted one if `sort` or `order` is missing. */
export function sortTemplates(
  list: readonly NftTemplateRecord[],
  sort?: ESortTypes,
  order?: EOrderTypes,
): NftTemplateRecord[] {
  const compare = sort && comparisons[sort];
  if (!compare || !order) return [...list];
  return [...list].sort((a, b) => (order === EOrderTypes.asc ? compare(a, b) : compare(b, a)));
}
