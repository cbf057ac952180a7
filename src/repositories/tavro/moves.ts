import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { DustError, NothingToImportError } from '@libs/tavro-client/kit/errors';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import type { TxSigner } from '@libs/tavro-client/kit/txSigner';
import { CENTIAVAX } from '@libs/tavro-client/units';
import { getErrorMessage } from '@/lib/errors';
import type { UnfinishedMove } from '@/types/repositories';

export const CHAINS: readonly Chain[] = ['X', 'P', 'C'];

export type Route = [source: Chain, destination: Chain];

const ROUTES = CHAINS.flatMap((source) =>
  CHAINS.filter((chain) => chain !== source).map((destination): Route => [source, destination]),
);

/** Ten fees. Anybody can export to a wallet, and dust must not make it speak up. */
const WORTH_IMPORTING = CENTIAVAX.value;

/**
 * Keeps track of one wallet's coins between export and import, where they are in no balance. The
 * import of a move needs no PIN of its own: it is the second half of what the user has confirmed.
 */
export class Moves {
  /** The app may have been closed in the middle of one. */
  private mayBeUnfinished = true;
  private isUnderWay = false;

  constructor(
    private readonly signer: TxSigner,
    private readonly broadcast: (tx: SignedTx) => Promise<string>,
  ) {}

  /** `import` must follow when it succeeds. */
  async export(pay: () => Promise<string>): Promise<string> {
    this.isUnderWay = true;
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

  /** Only reads, and never fails. Once nothing was found the node is left alone until a move fails. */
  async findUnfinished(): Promise<UnfinishedMove[]> {
    if (!this.mayBeUnfinished || this.isUnderWay) return [];
    this.mayBeUnfinished = false;
    const found = ROUTES.map(async ([sourceChain, destinationChain]) => {
      const amount = await this.signer.getImportable(destinationChain, sourceChain);
      if (amount < WORTH_IMPORTING) return [];
      return [{ sourceChain, destinationChain, amountBN: new BN(amount) }];
    });
    try {
      const moves = (await Promise.all(found)).flat();
      if (moves.length > 0) this.mayBeUnfinished = true;
      return this.isUnderWay ? [] : moves;
    } catch (error) {
      this.mayBeUnfinished = true;
      debug.error('Could not look for unfinished moves', getErrorMessage(error));
      return [];
    }
  }

  private async collect(routes: readonly Route[]): Promise<void> {
    const imports = routes.map((route) =>
      this.importOn(route).catch((error) => {
        if (error instanceof NothingToImportError || error instanceof DustError) return;
        this.mayBeUnfinished = true;
        debug.error('An earlier move could not be finished', getErrorMessage(error));
      }),
    );
    await Promise.all(imports);
  }

  private async importOn(route: Route, feeOnC?: BN): Promise<string> {
    return this.broadcast(await this.signImport(route, feeOnC));
  }

  /** Without a fee the C-Chain gets the least that it takes. */
  signImport([source, destination]: Route, feeOnC = new BN(0)): Promise<SignedTx> {
    const { signer } = this;
    if (destination === 'C') return signer.importC(source, feeOnC);
    return signer[destination === 'X' ? 'importX' : 'importP'](source);
  }
}
