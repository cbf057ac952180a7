/*
 * Signs transactions with the wallet's own code, submits them to the sandbox's Tavro node and
 * checks what the node accepts or refuses. Helpers build an honest transfer, export or delegation,
 * and the tests submit it as it is, flip its bytes, or change fields and sign it again. The
 * sandbox is reset before each test, while the wallet and the network objects are shared by the
 * whole run. Refusals are mostly told apart by a part of the node's message.
 */
import '@/settings/settings';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { decode } from '@libs/tavro-client/kit/codec';
import { GasHelper } from '@libs/tavro-client/kit/fees';
import { signedFormat, type Transaction, transferOutput } from '@libs/tavro-client/kit/formats';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { type SignedTx, verdictTimeout } from '@libs/tavro-client/kit/signedTx';
import { signTransaction } from '@libs/tavro-client/kit/signing';
import { SingletonWallet } from '@libs/tavro-client/kit/singletonWallet';
import { TxSigner } from '@libs/tavro-client/kit/txSigner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SandboxControl } from '../control';
import { COIN, DAY_S, NETWORKS } from './parameters';
import { tavroSeeds } from './seeds';

const network = await setNetworkAsync(MainnetConfig);
const control = new SandboxControl(new URL(network.urls.node).origin);
const theo = new SingletonWallet(tavroSeeds.theo.secret);
const signer = new TxSigner(theo);
const ownAddress = theo.receivingAddress('X');
const coins = (count: bigint) => new BN(count * COIN);
const inDays = (days: number) => new Date(Date.now() + days * DAY_S * 1000);

beforeEach(async () => {
  await control.reset();
  verdictTimeout.ms = 300;
  // The network objects live on in the test process, so their `spentBy` records are cleared
  // separately from the sandbox's reset.
  for (const chain of ['X', 'P', 'C'] as const) network[chain].spentBy.clear();
});
// Restores the real clock even if a test fails while the time is mocked.
afterEach(() => vi.useRealTimers());

const send = () => signer.sendAvaxX(theo.getAddressX(), coins(1n), 'hi');
async function exportFromC(fee = 100_000) {
  // The nonce is read from the latest state, so two exports that are made before either is
  // submitted get the same one.
  const nonce = await network.evm.getTransactionCount(theo.getAddressC(), 'latest');
  return new TxSigner(theo, { nonce }).exportCChain(coins(1n), 'X', new BN(fee));
}

/**
 * Delegations need the validator's id, so its name is looked up through the scan API first. Day
 * 0.01 is 864 seconds from now, which leaves time to sign and submit before the start.
 */
async function delegate(name: string, amount: bigint, startDay: number, endDay: number) {
  const response = await fetch(`${new URL(network.urls.node).origin}/tavro/scan-api/v1/validators`);
  const { validators } = (await response.json()) as { validators: { id: string; name: string }[] };
  const id = validators.find((validator) => validator.name === name)?.id ?? '';
  return signer.delegate(id, coins(amount), inDays(startDay), inDays(endDay));
}
const stake = () => delegate('Basalt Nodes', 30n, 0.01, 20);

/** Changes a transaction, signs it again and submits it, as a dishonest wallet would. */
async function submitChanged(
  chain: Chain,
  honest: Promise<SignedTx>,
  change: (tx: Transaction) => object,
  key = theo.privateKeyOf(ownAddress),
) {
  const { tx } = decode(signedFormat, (await honest).bytes);
  const changed = { ...tx, ...change(tx) };
  // An export from the C-Chain has no inputs, but still needs one signature.
  const signers = Array(Math.max(1, changed.inputs.length)).fill(ownAddress);
  // The new signatures fit the changed content, so a stale signature cannot be the cause of a
  // refusal. Each signer gets the same `key`, which is how a foreign key is put in.
  return network[chain].submitTx(signTransaction(changed, signers, () => key));
}

const oneOutput = (amount: bigint) => ({
  outputs: [transferOutput(network.assetID, amount, ownAddress)],
});

test.each([
  ['a transfer', 'X', send],
  ['an export from the C-Chain', 'C', exportFromC],
  ['a delegation', 'P', stake],
] as const)(
  '%s is refused if any of its bytes is changed',
  { timeout: 60_000 },
  async (_, chain, sign) => {
    const tx = await sign();
    for (const position of tx.bytes.keys()) {
      const changed = tx.bytes.map((byte, at) => (at === position ? byte ^ 1 : byte));
      await expect(network[chain].submitTx(changed)).rejects.toMatchObject({
        name: 'RefusedError',
      });
    }
    // The untouched bytes must still pass, which shows that no refused copy has spent the output
    // or used up the nonce.
    await tx.submit();
  },
);

// The first two cases replace the outputs with a single one. From an input of 100 coins, the first
// leaves a fee of 999,999 units and the second a fee of a whole coin. Both are refused, so the fee
// has to match exactly.
test.each<[string, (tx: Transaction) => object, string]>([
  ['pays too low a fee', () => oneOutput(100n * COIN - 999_999n), 'do not add up'],
  ['burns more than the fee', () => oneOutput(99n * COIN), 'do not add up'],
  ['spends an output twice', ({ inputs }) => ({ inputs: [...inputs, ...inputs] }), 'repeated'],
  [
    'overstates its input',
    ({ inputs }) => ({ inputs: inputs.map((input) => ({ ...input, amount: 101n * COIN })) }),
    'does not match',
  ],
  ['is for the test network', () => ({ networkID: 5 }), 'another network'],
  ['is for the P-Chain', () => ({ chainID: NETWORKS.tavro.chainIDs.P }), 'another chain'],
])('a transfer that %s is refused', async (_, change, reason) => {
  await expect(submitChanged('X', send(), change)).rejects.toThrow(reason);
});

test('a transaction that was signed with another key is refused on the X-Chain and the C-Chain', async () => {
  const thief = new Uint8Array(32).fill(7);
  await expect(submitChanged('X', send(), () => ({}), thief)).rejects.toThrow('signature');
  await expect(submitChanged('C', exportFromC(), () => ({}), thief)).rejects.toThrow('signature');
});

test('outputs and nonces can be used once, and submitting the same bytes again changes nothing', async () => {
  const first = await send();
  const sameOutput = await signer.exportXChain(coins(1n), 'P');
  const fromC = await exportFromC();
  // One more unit of fee gives other bytes and so another id. With equal bytes the node would see
  // a repeat and just return the known id.
  const sameNonce = await exportFromC(100_001);
  for (const tx of [first, first, fromC, fromC]) await tx.submit();
  await expect(sameOutput.submit()).rejects.toThrow('spent');
  await expect(sameNonce.submit()).rejects.toThrow('The nonce is wrong.');
  // Of 10 coins, 1 coin and the fee of 100,000 units (0.0001 coin) are gone, which leaves 8.9999
  // coins. A second debit would leave 7.9998.
  expect((await theo.updateAvaxBalanceC()).toString()).toBe('8999900000000000000');
});

test('the fee of a move from the C-Chain covers its bytes and its signature', async () => {
  // The gas is 277 for the bytes and 1000 for the signature, at 25 gwei.
  expect((await exportFromC()).bytes).toHaveLength(277);
  // The wallet itself refuses to sign with a lower fee, unless it reads a lower price.
  vi.spyOn(GasHelper.prototype, 'getLeastPrice').mockResolvedValueOnce(new BN(0));
  // 1277 gas at 25 gwei costs 31,925 gwei, and a unit of the fee is one gwei, so 31,924 is one
  // short. The node checks this before it changes the account, so the nonce stays free for the
  // next export.
  await expect((await exportFromC(31_924)).submit()).rejects.toThrow('The fee is too low.');
  await (await exportFromC(31_925)).submit();
});

test.each(['locktime', 'stakeableLocktime'])(
  'an output with a %s can be spent only after that time on the node’s clock',
  async (lock) => {
    const until = { [lock]: Math.floor(inDays(1).getTime() / 1000) };
    await control.run('tavro.fund', 'tavro', [theo.getAddressP()], String(500n * COIN), until);
    // Moves only the time that the wallet sees, so that it takes the output for unlocked and
    // signs. The node's clock has not moved yet.
    vi.setSystemTime(inDays(2));
    const tx = await signer.exportPChain(coins(400n), 'X');
    vi.useRealTimers();
    await expect(tx.submit()).rejects.toThrow('An output is still locked.');
    // Takes the node's clock past the lock of one day. A refused transaction can be submitted
    // again, so the same bytes now pass.
    await control.advance(2 * DAY_S * 1000);
    await tx.submit();
  },
);

// -0.01 is 864 seconds in the past, and day 0.01 to day 14 is 13.99 days, just under two weeks.
// The first row fails by its amount, one coin less than the others use.
test.each([
  ['Basalt Nodes', 24n, 0.01, 20, 'below the minimum'],
  ['Basalt Nodes', 25n, -0.01, 20, 'has passed'],
  ['Basalt Nodes', 25n, 0.01, 14, 'too short'],
  ['Driftwood', 25n, 0.01, 19, 'after its validator'],
  ['Granite Pool', 25n, 0.01, 20, 'no room'],
])(
  'a delegation to %s of %s coins from day %s to day %s is refused: %s',
  async (name, amount, start, end, reason) => {
    await expect((await delegate(name, amount, start, end)).submit()).rejects.toThrow(reason);
  },
);
