/*
 * Builds the state that a Tavro network has when the sandbox starts: balances on the C-Chain,
 * validators, and about 200 days of payments, moves between chains and delegations. The secrets of
 * the seeds are turned into accounts once and cached, so both exported functions work with the
 * same addresses. The ledger first gets its validators and genesis coins, and then a
 * HistoryBuilder adds the transactions from the oldest to the newest. That order matters, because
 * later steps spend what earlier ones brought in.
 */
import { evmAddressOfPrivateKey } from '@libs/evm/address';
import { bintools } from '@libs/tavro-client/binTools';
import { addressOfPublicKey } from '@libs/tavro-client/kit/addresses';
import { PRIMARY_ASSET } from '@libs/tavro-client/kit/assets';
import { GenesisAsset } from '@libs/tavro-client/kit/genesis';
import { HDNode } from '@libs/tavro-client/kit/hdNode';
import {
  EVM_KEY_PATH,
  KeyTree,
  norvixKeyPath,
  TAVRO_ACCOUNT_PATH,
} from '@libs/tavro-client/kit/phrase';
import { OutputType } from '@libs/tavro-client/kit/types';
import { PrivateKeyPrefix } from '@libs/tavro-client/networks';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { seeds } from '../seeds';
import { type Account, HistoryBuilder } from './historyBuilder';
import type { Ledger } from './ledger';
import { COIN, DAY_S, TX_FEE, WEI_PER_UNIT } from './parameters';
import { tavroSeeds } from './seeds';
import { addressFromName } from './staking';

// The transactions on a Tavro network before the sandbox starts.

function accountOfKey(key: Uint8Array): Account {
  const address = addressOfPublicKey(secp256k1.getPublicKey(key));
  const evmAddress = evmAddressOfPrivateKey(key);
  // A single key has no sequence of addresses, so both functions ignore the index and give the
  // same address, which also serves for imports.
  return { external: () => address, change: () => address, importAddress: address, evmAddress };
}

function createAccounts() {
  const tree = new KeyTree(tavroSeeds.tara.secret);
  const external = new HDNode(tree.nodeAt(`${TAVRO_ACCOUNT_PATH}/0`));
  const change = new HDNode(tree.nodeAt(`${TAVRO_ACCOUNT_PATH}/1`));
  const tara: Account = {
    ...accountOfKey(tree.privateKeyAt(EVM_KEY_PATH)),
    // These two must follow the spread, which would otherwise replace them with the one address of
    // the EVM key. The import address and the EVM address remain those of that key.
    external: (index) => external.addressAt(index),
    change: (index) => change.addressAt(index),
  };
  // The secret is a prefix followed by the key in CB58, so the prefix must go before decoding.
  const theosKey = bintools.cb58Decode(tavroSeeds.theo.secret.slice(PrivateKeyPrefix.length));
  const alicesKey = new KeyTree(seeds.alice.phrase).privateKeyAt(norvixKeyPath(0));
  return { tara, theo: accountOfKey(theosKey), alice: accountOfKey(alicesKey) };
}

let cachedAccounts: ReturnType<typeof createAccounts> | undefined;

function getAccounts() {
  cachedAccounts ??= createAccounts();
  return cachedAccounts;
}

/** Returns an account with one address, whose key nobody knows. */
function accountWithoutKey(name: string): Account {
  const address = addressFromName(name);
  const getAddress = () => address;
  return {
    external: getAddress,
    change: getAddress,
    importAddress: address,
    evmAddress: `0x${address}`,
  };
}

/** Returns the initial balances on the C-Chain. */
export function initialCChainBalances(): [address: string, wei: bigint][] {
  const { tara, theo, alice } = getAccounts();
  // A coin has 10^9 units and a unit has 10^9 wei, so wei(45n) is 45 * 10^18.
  const wei = (coins: bigint) => coins * COIN * WEI_PER_UNIT;
  return [
    [tara.evmAddress, wei(45n)],
    [theo.evmAddress, wei(10n)],
    [alice.evmAddress, wei(12n)],
  ];
}

/**
 * The stake is in whole coins, and the fee and uptime are in percent. The loop in
 * createPastTransactions converts the stake to units and the days to an end time in seconds.
 */
type Row = readonly [name: string, stake: bigint, daysLeft: number, fee: number, uptime: number];

/**
 * Staking.review limits the total to five times the validator's own stake and to 3,000,000 coins.
 * Driftwood, with 2000 coins, thus has room for 8000 more, while Granite Pool reaches the second
 * limit by itself. Ember Validation has 9 days left, fewer than the 14 that a delegation must last
 * on the main network.
 */
const VALIDATORS: readonly Row[] = [
  ['Aurora Staking', 250_000n, 300, 2, 99.98],
  ['Basalt Nodes', 80_000n, 180, 5, 99.5],
  ['Cedar Labs', 12_000n, 90, 10, 97.25],
  ['Driftwood', 2000n, 18, 2, 92.4],
  ['', 5000n, 240, 3.5, 99.1],
  // The wallet must not offer the last three: one ends soon, one is often offline, and one is full.
  ['Ember Validation', 40_000n, 9, 2, 99.9],
  ['Fogbank', 30_000n, 200, 2, 61.3],
  ['Granite Pool', 3_000_000n, 330, 2, 100],
];

export function createPastTransactions(ledger: Ledger, now: number): Ledger {
  const { tara, theo, alice } = getAccounts();
  const exchange = accountWithoutKey('exchange');
  const landlord = accountWithoutKey('landlord');
  const friend = accountWithoutKey('friend');
  const coins = () => new GenesisAsset(ledger.parameters.assetID, PRIMARY_ASSET);
  const past = new HistoryBuilder(ledger, now);

  for (const [name, stake, daysLeft, fee, uptime] of VALIDATORS) {
    const end = now + daysLeft * DAY_S;
    ledger.staking.add({
      nodeID: addressFromName(name),
      name,
      stake: stake * COIN,
      end,
      fee,
      uptime,
    });
  }
  // The exchange and the friend need coins before they can pay anyone. The landlord only receives,
  // so it starts with nothing.
  ledger.allocate('X', coins().allocate(exchange.external(0), 1_000_000n * COIN));
  ledger.allocate('X', coins().allocate(friend.external(0), 1000n * COIN));
  ledger.allocate('P', coins().allocate(theo.external(0), 50n * COIN));

  // This payment also covers the fees of tara's later transactions, so that exactly 500 TAVRO are left
  // on the X-Chain.
  past.daysAgo(200).send(exchange, tara, 1200n * COIN + 8n * TX_FEE, 'Withdrawal');
  past.daysAgo(170).move(tara, 'X', 'P', 600n * COIN);
  // This delegation started 160 days ago for 90 days, so it ended 70 days ago. The later one to
  // Aurora Staking started 20 days ago for 60 days and is still running.
  past.daysAgo(160).delegate(tara, addressFromName('Basalt Nodes'), 200n * COIN, 90);
  past.daysAgo(150).send(exchange, alice, 80n * COIN);
  past.daysAgo(120).send(tara, landlord, 45n * COIN, 'Rent');
  // A bigint has no fractions, so the product is halved: this gives 12.5 coins, whereas 25n / 2n
  // alone would be 12n.
  past.daysAgo(96).send(friend, tara, (25n * COIN) / 2n, 'Concert tickets 🎻');
  past.daysAgo(90).send(tara, landlord, 45n * COIN, 'Rent');
  past.daysAgo(61).move(tara, 'X', 'C', 50n * COIN);
  past.daysAgo(60).send(tara, landlord, 45n * COIN, 'Rent');
  past.daysAgo(45).send(exchange, theo, 100n * COIN, 'Withdrawal');
  past.daysAgo(31).send(exchange, tara, 75n * COIN);
  past.daysAgo(20).delegate(tara, addressFromName('Aurora Staking'), 250n * COIN, 60);
  past.daysAgo(10).move(tara, 'C', 'X', 5n * COIN);
  past.daysAgo(2).send(tara, friend, (15n * COIN) / 2n, 'Lunch');

  const locktime = BigInt(now + 90 * DAY_S);
  const stakeable = { kind: OutputType.STAKEABLE_LOCK, stakeableLocktime: locktime };
  // These two come on top of the 500 coins. checkInput refuses to spend the first until its
  // locktime, whereas checkLocks already lets a delegation stake the second.
  ledger.allocate('X', coins().allocate(tara.external(0), 15n * COIN, { locktime }));
  ledger.allocate('P', coins().allocate(tara.external(0), 40n * COIN, stakeable));
  return ledger;
}
