import { BN } from '@libs/tavro-client/bn';
import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { DATE_AND_TIME, ONE_DAY, unixTime } from '@/lib/time';
import { appService } from '@/services/appService';
import type { TavroConstants } from '@/services/networks/constants/tavroConstants';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import { selectNetwork } from '@/store/selectors/testState';
import { setAllTokensActionCreator } from '@/store/tokens/actions';
import type { ChainName } from '@/types/chains';
import type { TavroTransfer, TransferRecord } from '@/types/history';
import type { RepositorySet } from '@/types/repositories';
import { getAccountExplorerUrl, transactionExplorerUrl } from './explorerLinks';
import { decodeMemo } from './sheet/decodeMemo';
import { TransferInfoModal } from './sheet/TransferInfoModal';
import { EVMTransferItem, NorvixTransferItem } from './TransferItem';
import { TavroTransferBaseNFTOutput } from './tavro/TavroTransferBaseNFTOutput';
import { TavroTransferItem } from './tavro/TavroTransferItem';
import type { TransferInfo } from './transferInfo';

const NOW = Math.floor(Date.now() / 1000);
const REWARD_DAY_MS = 20_000 * ONE_DAY;
/** In seconds, at 15:00 on that day. */
const REWARD_TIME = REWARD_DAY_MS / 1000 + 15 * 3600;
const at = (seconds: number) => unixTime(seconds).format(DATE_AND_TIME);

/** The assets whose description has not been requested from the node yet. */
const undescribed = new Set(['NEW']);
const tavro = {
  family: 'TAVRO',
  tokens: {
    isPrimaryAsset: (id: string) => id === 'TAVRO',
    getAssetDescriptionSync(id: string) {
      if (undescribed.has(id)) throw new Error('Not known yet');
      return { symbol: id.split('-').at(-1), denomination: 9 };
    },
    getAssetDescription: async (id: string) => undescribed.delete(id),
    getPriceHistory: async () => [
      [REWARD_DAY_MS, 4],
      [REWARD_DAY_MS + ONE_DAY, 5],
    ],
  },
};
const evm = { family: 'EVM', address: { getAddress: () => '0xA11ce' } };

function RowWithSheet({ item }: { item: TransferRecord | TavroTransfer }) {
  const [info, setInfo] = useState<TransferInfo>();
  const TransferItem = appService.wallet.isNorvixWallet ? NorvixTransferItem : EVMTransferItem;
  return (
    <OverlayHost>
      {'type' in item ? (
        <TavroTransferItem item={item} openTransferInfoModal={setInfo} />
      ) : (
        <TransferItem item={item} openTransferInfoModal={setInfo} />
      )}
      <TransferInfoModal info={info ?? {}} isOpen={Boolean(info)} onClose={() => {}} />
    </OverlayHost>
  );
}

/** Renders one entry in the history of an asset that costs two dollars. */
function showRow(network: ChainName, entry: TransferRecord | TavroTransfer) {
  selectNetwork(network);
  const { isTavroWallet } = appService.wallet;
  const repositories = (isTavroWallet ? tavro : evm) as unknown as RepositorySet;
  const { store, persistor } = configureStore(repositories);
  initCustomHooks({ repositories, persistor });
  const asset = isTavroWallet ? { symbol: 'TAVRO', chain: 'X' } : { symbol: 'ETH', chain: network };
  const price = { usd: 2, change_24hr: 0, marketcap_usd: 0, volume_usd_24h: 0 };
  store.dispatch(
    setAllTokensActionCreator([
      { symbol: asset.symbol, metadata: {}, supply: { precision: 9 }, price },
    ]),
  );
  store.dispatch(setActiveAssetActionCreator(asset));
  render(
    <Provider store={store}>
      <RowWithSheet item={entry} />
    </Provider>,
  );
  return screen.getByTestId(/TransferItem$/);
}

const textOf = (element: HTMLElement) =>
  [...element.querySelectorAll('[role=img][aria-label], div[dir]')]
    // An address that may be shortened in its middle is rendered in two pieces.
    .filter((text) => text.parentElement?.role !== 'img')
    .map((text) => text.getAttribute('aria-label') ?? text.textContent)
    .filter(Boolean)
    .join('|');

const utxo = (address: string, coins: number, assetId = 'TAVRO') => ({
  addresses: [address],
  asset: {
    assetId,
    symbol: assetId.split('-').at(-1),
    amount: `${coins}000000000`,
    denomination: '9',
  },
});
const moved = (id: string) => ({
  [id]: { id, amount: new BN('1000000000001'), decimals: 9, symbol: 'TAVRO' },
});
const tx = (type: string, rest: object) =>
  ({ type, transactionId: 'id', ...rest }) as TavroTransfer;
const payment = (data: object) => tx('BaseTx', { blockchainSpecificData: data });
const delegation = (start: number, end: number, data: object) =>
  tx('AddDelegatorTx', {
    blockchainSpecificData: {
      stakeAmt: '25000000001',
      potentialReward: '500000000',
      isRewarded: false,
      txStart: start,
      validatorStart: start,
      validatorEnd: end,
      ...data,
    },
  });
const STAKE = 'Add Delegator|25.000000001 TAVRO';

test.each<[string, TavroTransfer, row: string, sheet: string]>([
  [
    'a received payment',
    payment({
      isSender: false,
      inputUTXOs: [utxo('bob', 9), utxo('eve', 1, 'GEM')],
      receivedUTXOs: [utxo('me', 3)],
    }),
    'Received|from X-bob|+3 TAVRO|$6.00',
    'RECEIVED|Amount|+3 TAVRO|From|bob',
  ],
  [
    'a payment with many inputs and outputs, of which only some are shown',
    payment({
      isSender: false,
      inputUTXOs: Array(99).fill(utxo('eve', 1)),
      receivedUTXOs: Array(99).fill(utxo('me', 1)),
    }),
    `Received${`${'|from X-eve'.repeat(10)}|+1 TAVRO|$2.00`.repeat(10)}`,
    `RECEIVED${`|Amount|+1 TAVRO|From${'|eve'.repeat(10)}`.repeat(10)}`,
  ],
  [
    'a sent payment',
    payment({ isSender: true, sentUTXOs: [utxo('bob', 3)], outputUTXOs: [utxo('me', 6)] }),
    'Sent|to X-bob|-3 TAVRO|$6.00',
    'SENT|Amount|-3 TAVRO|To|bob',
  ],
  [
    'a payment to oneself',
    payment({ isSender: true, sentToSelf: true, sentUTXOs: [], outputUTXOs: [utxo('me', 6)] }),
    'Sent to self|from X-me|+6 TAVRO|$12.00',
    'SENT TO SELF|Amount|+6 TAVRO|From|me',
  ],
  [
    'an asset whose description has to be loaded first',
    payment({ isSender: false, receivedUTXOs: [utxo('me', 2, 'NEW')] }),
    'Received|+2 NEW',
    'RECEIVED|Amount|+2 NEW',
  ],
  [
    'a payment in another asset, whose value is not shown',
    payment({ isSender: false, receivedUTXOs: [utxo('me', 5000, 'GEM')] }),
    'Received|+5,000 GEM',
    'RECEIVED|Amount|+5,000 GEM',
  ],
  [
    'an asset that only calls itself TAVRO, shown by its id',
    payment({ isSender: false, receivedUTXOs: [utxo('me', 5000, '2fake-TAVRO')] }),
    'Received|+5,000 2fak',
    'RECEIVED|Amount|+5,000 2fak',
  ],
  [
    'an asset whose symbol has a Cyrillic letter and looks like TAVRO',
    payment({ isSender: false, receivedUTXOs: [utxo('me', 5000, '2fake-\u0422AVRO')] }),
    'Received|+5,000 2fak',
    'RECEIVED|Amount|+5,000 2fak',
  ],
  [
    'an asset whose symbol has a zero in place of the O of TAVRO',
    payment({ isSender: false, receivedUTXOs: [utxo('me', 5000, '2fake-TAVR0')] }),
    'Received|+5,000 2fak',
    'RECEIVED|Amount|+5,000 2fak',
  ],
  [
    'the import of an asset that only calls itself TAVRO',
    tx('ImportTx', { balances: moved('2fake') }),
    'Cross-Chain Receive|+1000.000000001 2fak',
    'CROSS-CHAIN RECEIVE|Amount|+ 1000.000000001 2fak',
  ],
  [
    'an export',
    tx('ExportTx', {
      memo: btoa('savings'),
      balances: moved('TAVRO'),
    }),
    'Cross-Chain Send|-1000.000000001 TAVRO|$2K',
    'CROSS-CHAIN SEND|Amount|- 1000.000000001 TAVRO|Memo|savings',
  ],
  [
    'a delegation that has not started',
    delegation(NOW + 600, NOW + 9000, {}),
    `${STAKE}|Stake Start Date|${at(NOW + 600)}`,
    `ADD DELEGATOR|Status|Pending|Stake Start Date|${at(NOW + 600)}|${STAKE}`,
  ],
  [
    'a delegation that has started',
    delegation(NOW - 600, NOW + 9000, {}),
    `${STAKE}|Stake End Date|${at(NOW + 9000)}|Reward Pending|0.5 TAVRO`,
    `ADD DELEGATOR|Status|Pending|Stake End Date|${at(NOW + 9000)}|Reward Pending|0.5 TAVRO|${STAKE}`,
  ],
  [
    'a delegation without a reward',
    delegation(NOW - 9000, NOW - 600, { potentialReward: '0' }),
    `${STAKE}|Stake End Date|${at(NOW - 600)}`,
    `ADD DELEGATOR|Status|Not rewarded|Stake End Date|${at(NOW - 600)}|${STAKE}`,
  ],
  [
    "a delegation's reward, valued at the price of its day",
    delegation(REWARD_TIME - 9000, REWARD_TIME, {
      isRewarded: true,
      isDelegatorReward: true,
      receivedDelegatorReward: true,
      delegatorRewardAmount: '750000000',
    }),
    `Reward Date|${at(REWARD_TIME)}|TAVRO Price at reward date|$4.00|Total reward in USD|$3.00|Rewarded|0.75 TAVRO`,
    'Total reward in USD|$3.00|Fee Received|0.75 TAVRO|25.000000001 TAVRO',
  ],
  [
    "a validator's reward",
    tx('AddValidatorTx', {
      blockchainSpecificData: {
        isRewarded: true,
        receivedValidatorReward: true,
        stakeAmt: '2000000000000',
        validatorRewardAmount: '3000000000',
        delegatorRewardAmount: '1',
      },
    }),
    'Add Validator|2000 TAVRO|Rewarded|3 TAVRO',
    'Reward Received|3 TAVRO|Add Validator|2000 TAVRO',
  ],
  ['an entry without any details', tx('Other_tx', {}), '', 'RECEIVED'],
])('the row and the sheet describe a Tavro entry: %s', async (_, entry, rowText, sheetText) => {
  const row = showRow('tavro', entry);
  await waitFor(() => expect(textOf(row)).toBe(rowText));
  fireEvent.click(row);
  expect(textOf(await screen.findByTestId('TransferInfoModal'))).toContain(
    `${sheetText}|View On Explorer`,
  );
});

const wei = { amount: '1500000000000000001', precision: 18 };

test.each<[string, TransferRecord, string]>([
  [
    'a payment',
    { ...wei, from: '0xB0b0000000000000cafecafe', to: '0xA11ce' },
    '0xB0b00000...cafecafe|+$3.00| |1.500000000000000001 ETH',
  ],
  [
    'the creation of a contract',
    { ...wei, from: '0xA11ce' },
    '...|-$3.00| |1.500000000000000001 ETH',
  ],
  ['a record without any fields', {}, '...|+$0.00| |0 ETH'],
])('the row describes an EVM entry: %s', (_, entry, text) => {
  expect(textOf(showRow('ethereum', entry))).toBe(text);
});

test('the row and the details of a Norvix entry name the account, since anyone can use the display name of another person', async () => {
  const received = { ...wei, from: 'mallory', to: 'alice', name: 'Bruno Keller' };
  const row = showRow('norvix', received);
  expect(textOf(row)).toMatch(/Bruno Keller\|.*@mallory/);
  fireEvent.click(row);
  expect(textOf(await screen.findByTestId('TransferInfoModal'))).toContain('From:|@mallory');
});

test.each([
  [undefined, ''],
  ['0x', ''],
  ['SGkh', 'Hi!'],
  ['486921', 'Hi!'],
  ['0x486921', 'Hi!'],
  ['no memo at all', ''],
])('the Tavro memo %s is decoded to "%s"', (memo, text) => {
  expect(decodeMemo(memo)).toBe(text);
});

test('a transaction opens on the explorer of its chain', () => {
  selectNetwork('tavro');
  const { EXPLORER_URL, TAVROSCAN_URL } = appService.constants as TavroConstants;
  expect(transactionExplorerUrl('0xab', 'C')).toBe(`${TAVROSCAN_URL}/tx/0xab`);
  expect(transactionExplorerUrl('2Zk', 'C')).toBe(`${EXPLORER_URL}/c-chain/tx/2Zk`);
  expect(transactionExplorerUrl('../x', 'P')).toBe(`${EXPLORER_URL}/p-chain/tx/..%2Fx`);
  expect(() => transactionExplorerUrl('', 'X')).toThrow('Transaction hash is missing.');
});

test("the link to a Tavro asset's full history opens the address on the asset's chain", () => {
  selectNetwork('tavro');
  const address = { getAddressesByChainName: (chain: string) => `${chain}-tavro1me` };
  const { store } = configureStore({ ...tavro, address } as unknown as RepositorySet);
  store.dispatch(setActiveAssetActionCreator({ symbol: 'TAVRO', chain: 'P' }));
  expect(store.dispatch(getAccountExplorerUrl())).toMatch(/\/p-chain\/address\/P-tavro1me$/);
});

test('NFTs are counted for each group', () => {
  render(<TavroTransferBaseNFTOutput summary={[0, 7, 0].map((groupID) => ({ groupID }))} />);
  expect(screen.getAllByText(/NFT/).map((line) => line.textContent)).toEqual(['2 NFTs', '1 NFT']);
});
