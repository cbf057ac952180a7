import { BN } from '@libs/tavro-client/bn';
import { withoutChain } from '@libs/tavro-client/kit/history';
import { AVMConstants } from '@libs/tavro-client/kit/types';

export interface TavroOutput {
  outputType: number;
  assetID: string;
  amount: string;
  /** The addresses without the letter of their chain. */
  addresses?: string[];
  groupID?: number;
  payload?: string;
}

/** A transaction of the X-Chain. */
export interface TavroUtxoTransaction {
  inputs?: { output: TavroOutput }[];
  outputs?: TavroOutput[];
}

export interface TavroAssetChange {
  amount: BN;
  payload?: string;
  groupNum?: number;
  /** The addresses of the other side: the recipients of a loss, or the senders of a profit. */
  addresses: string[];
}

export interface TavroNftChange {
  assets: Record<string, TavroOutput[]>;
  /** The addresses of the other side. */
  addresses: string[];
}

export interface TavroTransactionSummary {
  /** The net change by asset id, which is negative for a loss. */
  tokens: Record<string, TavroAssetChange>;
  collectibles: { sent: TavroNftChange; received: TavroNftChange };
}

type Changes = TavroTransactionSummary['tokens'];

const isNFT = ({ outputType }: TavroOutput) => outputType === AVMConstants.NFTXFEROUTPUTID;
const addressesOf = (outputs: TavroOutput[]) => outputs.flatMap(({ addresses = [] }) => addresses);
const union = (known: string[], more: string[]) => [...new Set([...known, ...more])];

/** Sums up what a transaction has taken from a wallet and given to it. */
export class TransactionSummary {
  private readonly spent: TavroOutput[];
  private readonly created: TavroOutput[];
  private readonly own: Set<string>;

  constructor({ inputs = [], outputs = [] }: TavroUtxoTransaction, ownAddresses: string[]) {
    this.spent = inputs.map(({ output }) => output);
    this.created = outputs;
    this.own = new Set(ownAddresses.map(withoutChain));
  }

  get summary(): TavroTransactionSummary {
    const tokens: Changes = {};
    for (const [id, loss] of Object.entries(this.getLoss())) {
      tokens[id] = { ...loss, amount: loss.amount.mul(new BN(-1)) };
    }
    for (const [id, profit] of Object.entries(this.getProfit())) {
      const loss = tokens[id];
      tokens[id] = loss ? { ...loss, amount: loss.amount.add(profit.amount) } : profit;
    }
    return { tokens, collectibles: this.getNFTsSummary() };
  }

  getLoss = () => this.sumAmounts(this.spent, this.created);
  getProfit = () => this.sumAmounts(this.created, this.spent);
  /** A sent NFT went to only one output, so the first match counts. A received one may be from any input. */
  getLossNFT = () => this.findNfts(this.spent, this.created, 1);
  getGainNFT = () => this.findNfts(this.created, this.spent);
  getNFTsSummary = () => ({ sent: this.getLossNFT(), received: this.getGainNFT() });

  /** Adds up the wallet's amounts on one side. An output without addresses counts as the wallet's. */
  private sumAmounts(side: TavroOutput[], otherSide: TavroOutput[]): Changes {
    const changes: Changes = {};
    for (const output of side) {
      if (isNFT(output) || (output.addresses && !this.isOwned(output))) continue;
      const others = addressesOf(otherSide.filter(({ assetID }) => assetID === output.assetID));
      addToDict(
        changes,
        output,
        others.filter((address) => !this.own.has(address)),
      );
    }
    return changes;
  }

  private findNfts(
    side: TavroOutput[],
    otherSide: TavroOutput[],
    maxMatches?: number,
  ): TavroNftChange {
    const change: TavroNftChange = { assets: {}, addresses: [] };
    for (const output of side.filter((entry) => isNFT(entry) && this.isOwned(entry))) {
      const { assetID, groupID } = output;
      const matches = otherSide
        .filter((other) => isNFT(other) && other.addresses)
        .filter((other) => other.assetID === assetID && other.groupID === groupID);
      change.assets[assetID] = [...(change.assets[assetID] ?? []), output];
      change.addresses = union(change.addresses, addressesOf(matches.slice(0, maxMatches)));
    }
    return change;
  }

  private isOwned({ addresses = [] }: TavroOutput): boolean {
    return addresses.some((address) => this.own.has(address));
  }
}

function addToDict(changes: Changes, output: TavroOutput, addresses: string[]): void {
  const { assetID, amount, payload, groupID: groupNum } = output;
  const known = changes[assetID] ?? { amount: new BN(0), payload, groupNum, addresses: [] };
  changes[assetID] = {
    ...known,
    amount: known.amount.add(new BN(amount)),
    addresses: union(known.addresses, addresses),
  };
}
