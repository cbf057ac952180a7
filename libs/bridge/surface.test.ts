/*
 * Pins the runtime exports of the library, so that a name added, removed or renamed by accident
 * fails here. The namespace object of `surface` is compared as a whole with one list. Exported
 * types such as `WithdrawalFeeQuote` do not exist at runtime, so they have no place in that list.
 */
import { expect, it } from 'vitest';
import * as surface from './surface';

// Other programs import these names, misspellings included.
const NAMES = `
  initializeConstants WRAP_CONTRACT WRAP_AUTH_ACTION FEE_FACTOR initializeCoins Chains Networks
  Providers Type Status logStatus ITopics TOPICS orderType orderSide fillType similarChains
  explorerLinkByChain norvixExplorerTxUrl isSameToken median isInputInvalid Graph INode ILink
  compute_transfer compute_transfer_curve compute_liquidity applyDiscountToFee accountParser
  authorizationParser authorizationsParser ExtendedAssetParser accountRamDeltaParser
  baseActionParser baseActionSerializedParser webauthnExecActionParser
  singleActionTransactionParser createAbstractAuthParser generateAuthParser
  generateAddressBodyParser generateAddressResponse addressParser depositBodyParser
  tavroTransactionParser withdrawBodyParser withdrawTavroResponseParser withdrawalFeeQuoteParser
  withdrawHistoryTavroSwapParser withdrawHistoryTavroResponseParser wrapStartParser
  wrapSetConfParser wrapParser loginAccountParamsV3Parser rateParser exchangeRateParser
  exchangeRatesParser sovekRatesParser otcQuoteBodyParser otcQuoteResponseParser
  otcOrderResponseParser historyPartialParser actParser receiptParser actionTraceParser
  traceParser historyTransactionParser getHistoryTransactionResponseParser
  chronicleTransactionParser dbHistoryTransactionParser getHistoryActionsParser
  historyActionParser getHistoryActionsResponseParser getHistoryTransfersParser
  historyTransferParser getHistoryTransfersResponseParser sortDirectionEnum ohlcvParser
  getOhlcvParser getOhlcvResponseParser openOrderParser orderLogParser orderHistoryParser
  getOpenOrdersParser getOpenOrdersResponseParser getOrderHistoryParser
  getOrderHistoryResponseParser getOrderLifecycleParser getOrderLifecycleResponseParser
  postSubmitOrderParser postSubmitOrderResponseParser postSerializeOrderParser
  postSerializeOrderResponseParser depthParser getDepthParser getDepthResponseParser dailyParser
  getDailyResponseParser marketParser getMarketsResponseParser dbMarketParser tradeLogParser
  tradeParser getTradesParser getTradesResponseParser getTradeHistoryParser
  getTradeHistoryResponseParser syncParser getSyncResponseParser refferalTotalParser
  getReferralTotalsParser getReferralTotalsResponseParser refferalParser getReferralsParser
  getReferralsResponseParser leaderboardParser getLeaderboardParser getLeaderboardResponseParser
  marketOpenOrdersBalanceParser getOpenOrdersBalancesResponseParser
`;

it('exports exactly these 120 names', () => {
  // The template starts and ends with a line break, so without `trim` the split would yield an
  // empty string at both ends.
  const names = NAMES.trim().split(/\s+/);
  expect(names).toHaveLength(120);
  // Both sides are sorted, so the list may stay grouped by module. If two modules behind `export
  // *` export different values under one name, the language drops that name from the namespace
  // without an error, and it then shows up here as missing.
  expect(Object.keys(surface).sort()).toEqual(names.sort());
  // A name can be exported and still hold undefined, which the comparison of keys would accept.
  expect(Object.values(surface)).not.toContain(undefined);
});
