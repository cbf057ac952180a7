import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { DustError, NothingToImportError } from '@libs/tavro-client/kit/errors';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import type { ImportTerms, TxSigner } from '@libs/tavro-client/kit/txSigner';
import { CENTIAVAX } from '@libs/tavro-client/units';
import { getErrorMessage } from '@/lib/errors';
import type { TavroHistoryTx } from '@/types/history';
import type { UnfinishedMove } from '@/types/repositories';
import { PaidEarlierError } from '../payments/payOnce';
import { UndecidedTxError } from '../payments/tavroPayment';

export const CHAINS: readonly Chain[] = ['X', 'P', 'C'];

export type Route = [source: Chain, destination: Chain];

const ROUTES = CHAINS.flatMap((source) =>
  CHAINS.filter((chain) => chain !== source).map((destination): Route => [source, destination]),
);

/**
 * The wallet offers no import of less than ten fees, because anybody can export tiny amounts to its address.
 */
const MIN_OFFERED_AMOUNT = CENTIAVAX.value;

/**
 * The newest export on a route, until `import` has succeeded. The earlier ones are not kept, because a node
 * that lists the newest also knows them.
 */
interface PendingExport {
  route: Route;
  exportID: string;
  /** The amount, including the fee of the import. */
  amount: BN;
  /** Whether the histories have shown its import, for example by another device. */
  isImported?: boolean;
}

/** The exports by route. They outlive the wallet object, since an account can be left and opened again. */
export type PendingExports = Map<string, PendingExport>;

const keyOf = ([source, destination]: Route) => source + destination;

/**
 * Moves one wallet's coins between the chains. A move is an export on the source chain, followed by an
 * import on the destination chain. In between the coins are in no balance, so this class also finds and
 * finishes moves that were interrupted. The import of a move requires no PIN, because the user has already
 * confirmed the whole move.
 */
export class Moves {
  /** This is true after a failure, and at first, because the app can be closed during a move. */
  private mayBeUnfinished = true;
  /** Whether a move is running, from the start of its export to the end of its import. */
  private isMoving = false;

  constructor(
    private readonly signer: TxSigner,
    private readonly pendingExports: PendingExports,
    /** Signs an import and broadcasts it. A second call after an unknown outcome does not sign it again. */
    private readonly payImport: (
      route: Route,
      sign: () => Promise<SignedTx>,
      exportID?: string,
    ) => Promise<string>,
    private readonly readHistory: (chain: Chain) => Promise<TavroHistoryTx[]>,
  ) {}

  /**
   * Exports an amount with `payExport`, which returns the transaction's id. After a success `import` must
   * follow.
   */
  async export(route: Route, amount: BN, payExport: () => Promise<string>): Promise<string> {
    this.isMoving = true;
    try {
      const exportID = await payExport();
      this.pendingExports.set(keyOf(route), { route, exportID, amount });
      return exportID;
    } catch (error) {
      this.isMoving = false;
      if (error instanceof UnconfirmedError) this.mayBeUnfinished = true;
      // The chain may still accept this export, and `import` then needs its id.
      if (error instanceof UndecidedTxError) {
        this.pendingExports.set(keyOf(route), { route, exportID: error.txID, amount });
      }
      throw error;
    }
  }

  /**
   * Resolves when the coins of the export have arrived. It also imports the coins of other unfinished moves
   * to this chain. `feeOnC` is the confirmed fee of an import to the C-Chain. On the other chains the fee is
   * fixed.
   */
  async import(source: Chain, destination: Chain, feeOnC?: BN): Promise<void> {
    const route: Route = [source, destination];
    const pendingExport = this.pendingExports.get(keyOf(route));
    const terms = {
      exportID: pendingExport?.exportID,
      fee: feeOnC,
      amount: feeOnC && pendingExport?.amount.sub(feeOnC),
    };
    // `export` sets `isMoving`, and any failure resets it. So it is false here only at a retry.
    const isRetry = !this.isMoving;
    this.isMoving = true;
    try {
      const wasImported = isRetry && (await this.isImported(pendingExport));
      if (!wasImported) {
        await this.importWaiting(route, terms).catch(async (error) => {
          // Another device may have imported the coins at the same time.
          const hasArrived =
            error instanceof PaidEarlierError || (await this.isImported(pendingExport));
          if (!hasArrived) throw error;
        });
      }
      this.pendingExports.delete(keyOf(route));
      await this.importFromOtherChains(route, feeOnC);
    } catch (error) {
      this.mayBeUnfinished = true;
      throw error;
    } finally {
      this.isMoving = false;
    }
  }

  /** Imports all coins that wait on a route. */
  async importWaiting(route: Route, terms: ImportTerms = {}): Promise<void> {
    const [source, destination] = route;
    const sign = () => this.signer[`import${destination}`](source, terms);
    await this.payImport(route, sign, terms.exportID);
  }

  /**
   * Finishes interrupted moves to the same chain. It never throws, because the current move has succeeded.
   */
  private async importFromOtherChains([source, destination]: Route, fee?: BN): Promise<void> {
    const others = ROUTES.filter(([from, to]) => to === destination && from !== source);
    const imports = others.map((route) =>
      this.importWaiting(route, { fee }).catch((error) => {
        if (error instanceof NothingToImportError || error instanceof DustError) return;
        this.mayBeUnfinished = true;
        debug.error('An earlier move could not be finished', getErrorMessage(error));
      }),
    );
    await Promise.all(imports);
  }

  /**
   * Finds unfinished moves. It only reads, and never throws. If there are none, and every export of this
   * wallet has been imported, the node is not asked again until a move fails.
   */
  async findUnfinished(): Promise<UnfinishedMove[]> {
    if (!this.mayBeUnfinished || this.isMoving) return [];
    // A move that fails during the requests sets this to true again.
    this.mayBeUnfinished = false;
    try {
      const moves = (await Promise.all(ROUTES.map((route) => this.findWaiting(route)))).flat();
      const isSettled = moves.length === 0 && (await this.areAllImported());
      if (!isSettled) this.mayBeUnfinished = true;
      return this.isMoving ? [] : moves;
    } catch (error) {
      this.mayBeUnfinished = true;
      debug.error('Could not look for unfinished moves', getErrorMessage(error));
      return [];
    }
  }

  private async findWaiting([sourceChain, destinationChain]: Route): Promise<UnfinishedMove[]> {
    const importable = await this.signer.getImportable(destinationChain, sourceChain);
    const { amount, fee, exportIDs } = importable;
    if (amount < MIN_OFFERED_AMOUNT) return [];
    const amounts = { amountBN: new BN(amount), feeBN: new BN(fee) };
    return [{ sourceChain, destinationChain, ...amounts, exportIDs }];
  }

  private async areAllImported(): Promise<boolean> {
    const results = [...this.pendingExports.values()].map((entry) => this.isImported(entry));
    return (await Promise.all(results)).every(Boolean);
  }

  /**
   * Returns whether an export has been imported, perhaps from the home screen or by another device with the
   * same phrase. The histories show this. The list of waiting coins does not: it contains neither coins that
   * were imported, nor those that have not arrived yet.
   */
  private async isImported(pendingExport?: PendingExport): Promise<boolean> {
    if (!pendingExport) return false;
    if (pendingExport.isImported) return true;
    const { route, exportID } = pendingExport;
    try {
      const [sent = [], received = []] = await Promise.all(route.map(this.readHistory));
      const exported = sent.find(({ txHash }) => txHash === exportID)?.emittedUtxos ?? [];
      const exportedIDs = new Set(exported.flatMap(({ utxoId }) => utxoId || []));
      const imported = received.flatMap(({ consumedUtxos = [] }) => consumedUtxos);
      pendingExport.isImported = imported.some(({ utxoId = '' }) => exportedIDs.has(utxoId));
      return pendingExport.isImported;
    } catch (error) {
      debug.error('Could not look for the import of a move', getErrorMessage(error));
      return false;
    }
  }
}
