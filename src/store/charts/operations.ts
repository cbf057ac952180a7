import { isUnanswered } from '@/repositories/exchangeData';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  setChartsActionCreator,
  setChartsInitLoadStatusActionCreator,
  setChartsUpdateStatusActionCreator,
} from './actions';
import { buildChartParams, type EChartPeriods } from './periods';

/** The prices of a market pair, such as "NVX_QVB". */
export const loadCharts =
  (period: EChartPeriods, symbol: string, isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch, _getState, { repositories }) => {
    const setStatus = isUpdate
      ? setChartsUpdateStatusActionCreator
      : setChartsInitLoadStatusActionCreator;
    await runLoad({
      setStatus: (status) => dispatch(setStatus({ period, symbol, status })),
      read: async () => {
        const answer = await repositories.charts.fetchCharts({
          ...buildChartParams(period),
          symbol,
        });
        if (isUnanswered(answer)) throw new Error('The exchange gave no answer');
        return answer.data;
      },
      store: (charts) => dispatch(setChartsActionCreator({ period, symbol, charts })),
      failure: 'Error fetching charts',
    });
  };
