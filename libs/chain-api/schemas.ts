import { createLimit } from '@libs/bridge/dexFields';
import { getOhlcvParser as bridgeOhlcvParser } from '@libs/bridge/dexSchemas';

/** The client requests fewer candles at once than the bridge library. All other schemas are shared. */
export const getOhlcvParser = bridgeOhlcvParser.extend({ limit: createLimit(500, 1000) });
