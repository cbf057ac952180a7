import { createLimit } from '@libs/bridge/dexFields';
import { getOhlcvParser as bridgeOhlcvParser } from '@libs/bridge/dexSchemas';

/**
 * The client accepts at most 1000 candles in one request, and the bridge library 2000. All other schemas are
 * shared.
 */
export const getOhlcvParser = bridgeOhlcvParser.extend({ limit: createLimit(500, 1000) });
