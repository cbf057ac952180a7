import { createLimit } from '@libs/bridge/dexFields';
import { getOhlcvParser as bridgeOhlcvParser } from '@libs/bridge/dexSchemas';

/**
 * The client uses the schemas of the bridge library, but accepts at most 1000 candles in one request instead
 * of 2000.
 */
export const getOhlcvParser = bridgeOhlcvParser.extend({ limit: createLimit(500, 1000) });
