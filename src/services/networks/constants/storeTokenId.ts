/**
 * The key of a token in the store's maps: "NVX_eosio.token", or with its chain "TAVRO_undefined_P".
 * The string "undefined" stands for a missing contract, so that the chain is always the third part.
 */
export type StoreTokenId = string;

export const generateStoreTokenID = (
  symbol: string,
  contract?: string,
  chain?: string,
): StoreTokenId => [symbol, contract ?? 'undefined', ...(chain ? [chain] : [])].join('_');

export function parseStoreTokenID(id: StoreTokenId) {
  const [symbol = '', contract, chain] = id.split('_');
  return { symbol, contract: contract === 'undefined' ? undefined : contract, chain };
}
