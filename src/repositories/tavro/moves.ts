import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { DustError, NothingToImportError } from '@libs/tavro-client/kit/errors';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import type { TxSigner } from '@libs/tavro-client/kit/txSigner';
import { getErrorMessage } from '@/lib/errors';

export const CHAINS: readonly Chain[] = ['X', 'P', 'C'];

type Route = [source: Chain, destination: Chain];

const ROUTES = CHAINS.flatMap((source) =>
  CHAINS.filter((chain) => chain !== source).map((destination): Route => [source, destination]),
);

/**
 * Sees to it that what one wallet exports also arrives. Between export and import coins are in no
 * balance. An import needs no PIN or press of its own: it is the second half of what the user has
 * confirmed, it can only pay the wallet itself, and its fee comes out of what was exported.
 */
export class Moves {
  /** The app may have been closed in the middle of one. */
  private mayBeUnfinished = true;
  private isUnderWay = false;
  private finishing?: Promise<boolean>;

  constructor(
    private readonly signer: TxSigner,
    private readonly broadcast: (tx: SignedTx) => Promise<string>,
  ) {}

  /** `import` must follow when it succeeds. */
  async export(pay: () => Promise<string>): Promise<string> {
    this.isUnderWay = true;
    await this.finishing;
    return pay().catch((error) => {
      this.isUnderWay = false;
      if (error instanceof UnconfirmedError) this.mayBeUnfinished = true;
      throw error;
    });
  }

  /** It also collects what a move from the third chain has left. */
  async import(source: Chain, destination: Chain, feeOnC?: BN): Promise<string> {
    try {
      const txID = await this.importOn([source, destination], feeOnC);
      await this.collect(ROUTES.filter(([from, to]) => to === destination && from !== source));
      return txID;
    } catch (error) {
      this.mayBeUnfinished = true;
      throw error;
    } finally {
      this.isUnderWay = false;
    }
  }

  /** Imports what interrupted moves have left, and tells whether anything arrived. It never fails. */
  async finish(): Promise<boolean> {
    if (!this.mayBeUnfinished || this.isUnderWay || this.finishing) return false;
    this.mayBeUnfinished = false;
    this.finishing = this.collect(ROUTES).finally(() => {
      this.finishing = undefined;
    });
    return this.finishing;
  }

  private async collect(routes: readonly Route[]): Promise<boolean> {
    const imports = routes.map((route) =>
      this.importOn(route).catch((error) => {
        if (error instanceof NothingToImportError || error instanceof DustError) return;
        this.mayBeUnfinished = true;
        debug.error('An earlier move could not be finished', getErrorMessage(error));
      }),
    );
    return (await Promise.all(imports)).some(Boolean);
  }

  /** Without a fee the C-Chain gets the least that it takes. */
  private async importOn([source, destination]: Route, feeOnC = new BN(0)): Promise<string> {
    const { signer } = this;
    if (destination === 'C') return this.broadcast(await signer.importC(source, feeOnC));
    return this.broadcast(await signer[destination === 'X' ? 'importX' : 'importP'](source));
  }
}
