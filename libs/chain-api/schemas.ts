import { createLimit } from '@libs/bridge/dexFields';
import { getOhlcvParser as bridgeOhlcvParser } from '@libs/bridge/dexSchemas';

/** The client asks for fewer candles at once than the bridge library; all other records are shared. */
export const getOhlcvParser = bridgeOhlcvParser.extend({ limit: createLimit(500, 1000) });
