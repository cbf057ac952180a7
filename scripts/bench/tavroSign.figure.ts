import { randomBytes } from 'node:crypto';
import { type Transaction, TxKind, transferOutput } from '@libs/tavro-client/kit/formats';
import { signTransaction } from '@libs/tavro-client/kit/signing';
import { chooseCoins, toInputs } from '@libs/tavro-client/kit/spending';
import { UTXOSet } from '@libs/tavro-client/kit/utxoSet';
import type { Figure } from '../bench';
import { medianTime } from './medianTime';

const OUTPUTS = 5000;
/** People notice if the app does not react for longer than this. */
const LIMIT_MS = 100;

const randomHex = (length: number) => randomBytes(length).toString('hex');

export default async function tavroSign(): Promise<Figure> {
  const assetID = randomHex(32);
  const ownAddress = randomHex(20);
  const key = randomBytes(32);
  const utxos = Array.from({ length: OUTPUTS }, (_, index) => ({
    txID: randomHex(32),
    index,
    output: transferOutput(assetID, BigInt(1 + ((index * 7919) % OUTPUTS)), ownAddress),
  }));
  // This is half of the balance, for which 1,465 of the outputs are needed.
  const amount = BigInt(OUTPUTS * OUTPUTS) / 4n;

  const value = await medianTime(() => {
    const { coins, change } = chooseCoins(
      new UTXOSet(assetID, utxos).spendable(),
      amount,
      ownAddress,
    );
    const { inputs, signers } = toInputs(coins, new Set([ownAddress]));
    const header = { kind: TxKind.TRANSFER, networkID: 1, chainID: assetID, memo: '' };
    const tx: Transaction = { ...header, inputs, outputs: change };
    signTransaction(tx, signers, () => key);
  });
  const name = `Choosing half the funds among ${OUTPUTS} Tavro outputs, and signing`;
  return { name, value, unit: 'ms', reference: { name: 'The limit', value: LIMIT_MS } };
}
