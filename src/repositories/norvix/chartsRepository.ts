import { fetchCharts } from '../exchangeData';
import { RepositoryNorvix } from './repositoryNorvix';

export class ChartsRepository extends RepositoryNorvix {
  fetchCharts = fetchCharts;
}
