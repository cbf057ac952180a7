/*
 * Creates the actions that bring a chart's points and load statuses to the reducer, with the
 * period and pair that locate the entry.
 */
import { EChartsActions } from '@/types/actionTypes';
import type { ChartPoint } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';
import { createAction } from '../createAction';

/** The market pair and the period that a chart shows. */
interface Chart {
  symbol: string;
  period: string;
}

export const setChartsActionCreator = createAction<Chart & { charts: ChartPoint[] }>(
  EChartsActions.SET_CHARTS,
);
/**
 * A first load and an update have separate statuses, so a refresh does not overwrite the result of
 * the first load.
 */
export const setChartsInitLoadStatusActionCreator = createAction<
  Chart & { status: ERequestStatusType }
>(EChartsActions.SET_CHARTS_LOAD_STATUS);
export const setChartsUpdateStatusActionCreator = createAction<
  Chart & { status: ERequestStatusType }
>(EChartsActions.SET_CHARTS_UPDATE_STATUS);
