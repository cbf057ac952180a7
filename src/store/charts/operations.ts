/*
 * Requests the points of a price chart through `runLoad`, and files the points and the load status
 * under the same period and pair.
 */
import { isFallbackResponse } from '@/repositories/exchangeData';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  setChartsActionCreator,
  setChartsInitLoadStatusActionCreator,
  setChartsUpdateStatusActionCreator,
} from './actions';
import { buildChartParams, type EChartPeriods } from './periods';

/** Loads the price chart of a market pair, such as "NVX_QVB". */
export const loadCharts =
  (period: EChartPeriods, symbol: string, isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch, _getState, { repositories }) => {
    const setStatus = isUpdate
      ? setChartsUpdateStatusActionCreator
      : setChartsInitLoadStatusActionCreator;
    await runLoad({
      setStatus: (status) => dispatch(setStatus({ period, symbol, status })),
      read: async () => {
        // The period sets the time range and the spacing: "1D" asks for one day at 30-minute
        // steps, about 48 points, far below the limit of 1000.
        const response = await repositories.charts.fetchCharts({
          ...buildChartParams(period),
          symbol,
        });
        // The error ends the read here, so a fallback's data are not returned as if they were the
        // chart's points.
        if (isFallbackResponse(response)) throw new Error('The exchange has sent no data');
        return response.data;
      },
      store: (charts) => dispatch(setChartsActionCreator({ period, symbol, charts })),
      failure: 'Error fetching charts',
    });
  };
