/*
 * Offers the exchange's `fetchMarkets` as a member of a Norvix repository.
 */
import { fetchMarkets } from '../exchangeData';
import { RepositoryNorvix } from './repositoryNorvix';

export class MarketsRepository extends RepositoryNorvix {
  fetchMarkets = fetchMarkets;
}
