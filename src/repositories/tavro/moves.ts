import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { BN } from '@libs/tavro-client/bn';
import type { Chain } from '@libs/tavro-client/kit/addresses';
import { DustError, NothingToImportError } from '@libs/tavro-client/kit/errors';
import { readUntil, type SignedTx } from '@libs/tavro-client/kit/signedTx';
import type { ImportTerms, TxSigner } from '@libs/tavro-client/kit/txSigner';
import { CENTIAVAX } from '@libs/tavro-client/units';
import { getErrorMessage } from '@/lib/errors';
import type { TavroHistoryTx } from '@/types/history';
import type { UnfinishedMove } from '@/types/repositories';
import { PaidEarlierError, payWithoutScreen } from '../payments/payOnce';

export const CHAINS: readonly Chain[] = ['X', 'P', 'C'];

export type Route = [source: Chain, destination: Chain];

const ROUTES = CHAINS.flatMap((source) =>
  CHAINS.filter((chain) => chain !== source).map((destination): Route => [source, destination]),
);

/**
 * The wallet offers no import of less than ten fees, because anybody can export tiny amounts to its address.
 */
const MIN_OFFERED_AMOUNT = CENTIAVAX.value;

/** A signed export of a move whose import has not succeeded yet. */
interface PendingExport {
  tx: SignedTx;
  /** The amount, including the fee of the import. */
  amount: BN;
}

/**
 * The exports by route, oldest first. At most one attempt at the same move is accepted. They outlive the wallet
 * object, since an account can be left and opened again.
 */
export type PendingExports = Map<string, PendingExport[]>;

const keyOf = ([source, destination]: Route) => source + destination;

/**
 * Moves one wallet's coins between the chains. A move is an export on the source chain, followed by an
 * import on the destination chain. In between the coins are in no balance, so this class also finds and
 * finishes moves that were interrupted. The import of a move requires no PIN, because the user has already
 * confirmed the whole move.
 */
export class Moves {
  /** Whether a move is running, from the start of its export to the end of its import. */
  private isMoving = false;

  constructor(
    private readonly signer: TxSigner,
    private readonly pendingExports: PendingExports,
    /** Signs an import and broadcasts it. `exportIDs` tell whether two calls mean the same import. */
    private readonly payImport: (
      route: Route,
      exportIDs: readonly string[],
      sign: (signer: TxSigner) => Promise<SignedTx>,
    ) => Promise<string>,
    private readonly readHistory: (chain: Chain) => Promise<TavroHistoryTx[]>,
  ) {}

  /**
   * Exports coins with `payExport`. After a success `import` must follow.
   *
   * @throws PaidEarlierError if coins that were exported earlier still wait for their import. A user who goes
   * back after a failed import and confirms again wants only one move, and `import` finishes it.
   */
  async export(route: Route, payExport: () => Promise<string>): Promise<string> {
    const exports = this.pendingExports.get(keyOf(route)) ?? [];
    const unfinished = exports.filter(
      ({ tx }) => tx.isAccepted && !this.signer.hasImported(route[1], tx.txID),
    );
    // A smaller amount may never cover its fee, and must not block the route.
    if (unfinished.some(({ amount }) => amount.value >= MIN_OFFERED_AMOUNT)) {
      payWithoutScreen();
      throw new PaidEarlierError();
    }
    this.isMoving = true;
    try {
      return await payExport();
    } catch (error) {
      this.isMoving = false;
      throw error;
    }
  }

  /** Must be called with each signed export, so that `import` waits for the one that is accepted. */
  addExport(route: Route, tx: SignedTx, amount: BN): void {
    const key = keyOf(route);
    this.pendingExports.set(key, [...(this.pendingExports.get(key) ?? []), { tx, amount }]);
  }

  /**
   * Resolves when the coins of the export have arrived. It also imports the coins of other unfinished moves
   * to this chain. `feeOnC` is the confirmed fee of an import to the C-Chain. On the other chains the fee is
   * fixed.
   */
  async import(source: Chain, destination: Chain, feeOnC?: BN): Promise<void> {
    payWithoutScreen();
    const route: Route = [source, destination];
    const exports = this.pendingExports.get(keyOf(route)) ?? [];
    const exported = exports.filter(({ tx }) => tx.isAccepted).at(-1);
    const exportID = exported?.tx.txID;
    const terms = { exportID, fee: feeOnC, amount: feeOnC && exported?.amount.sub(feeOnC) };
    // `export` sets `isMoving`, and any failure resets it. So it is false here only at a retry.
    const isRetry = !this.isMoving;
    this.isMoving = true;
    try {
      const wasImported = isRetry && (await this.isImported(route, exportID));
      if (!wasImported) {
        await this.importWaiting(route, terms).catch(async (error) => {
          // Another device may have imported the coins at the same time.
          if (!(await this.isImported(route, exportID))) throw error;
        });
      }
      this.pendingExports.delete(keyOf(route));
      await this.importFromOtherChains(route, feeOnC);
    } finally {
      this.isMoving = false;
    }
  }

  /** Imports the coins that wait on a route, among them those of the given exports. */
  async importWaiting(
    route: Route,
    terms: ImportTerms = {},
    exportIDs = terms.exportID ? [terms.exportID] : [],
  ): Promise<void> {
    const [source, destination] = route;
    const sign = (signer: TxSigner) => signer[`import${destination}`](source, terms);
    await this.payImport(route, exportIDs, sign).catch(async (error) => {
      // The coins have arrived, which is all that the user wants.
      if (error instanceof PaidEarlierError) return;
      // Another device may have imported them while the home screen offered that.
      if (error instanceof NothingToImportError && (await this.areImported(route, exportIDs)))
        return;
      // Here the reason says more than that an earlier attempt may still succeed: the coins stay in the wallet.
      throw (error instanceof UnconfirmedError && error.cause) || error;
    });
  }

  /**
   * Finishes interrupted moves to the same chain. It never throws, because the current move has succeeded.
   */
  private async importFromOtherChains([source, destination]: Route, fee?: BN): Promise<void> {
    const others = ROUTES.filter(([from, to]) => to === destination && from !== source);
    const imports = others.map((route) =>
      this.importWaiting(route, { fee }).catch((error) => {
        if (error instanceof NothingToImportError || error instanceof DustError) return;
        debug.error('An earlier move could not be finished', getErrorMessage(error));
      }),
    );
    await Promise.all(imports);
  }

  /** Finds unfinished moves. It only reads, and never throws. */
  async findUnfinished(): Promise<UnfinishedMove[]> {
    // The user may have left a running move. If it fails, its coins are offered at once.
    await readUntil(
      async () => this.isMoving,
      (isMoving) => !isMoving,
    );
    const searches = ROUTES.map((route) =>
      // If the node of one chain does not respond, the coins on the way to the others are found all the same.
      this.findWaiting(route).catch((error) => {
        debug.error('Could not look for unfinished moves', getErrorMessage(error));
        return [];
      }),
    );
    const moves = (await Promise.all(searches)).flat();
    // One slow chain delays the result, and the user may have imported the coins meanwhile.
    const isWaiting = ({ destinationChain, exportIDs }: UnfinishedMove) =>
      !exportIDs.every((id) => this.signer.hasImported(destinationChain as Chain, id));
    return this.isMoving ? [] : moves.filter(isWaiting);
  }

  private async findWaiting([sourceChain, destinationChain]: Route): Promise<UnfinishedMove[]> {
    const importable = await this.signer.getImportable(destinationChain, sourceChain);
    const { amount, fee, exportIDs } = importable;
    if (amount < MIN_OFFERED_AMOUNT) return [];
    const amounts = { amountBN: new BN(amount), feeBN: new BN(fee) };
    return [{ sourceChain, destinationChain, ...amounts, exportIDs }];
  }

  private async areImported(route: Route, exportIDs: readonly string[]): Promise<boolean> {
    const results = await Promise.all(exportIDs.map((id) => this.isImported(route, id)));
    return results.length > 0 && results.every(Boolean);
  }

  /**
   * Returns whether an export has been imported, perhaps from the home screen or by another device with the
   * same phrase. The node does not list imported coins as waiting, but neither does it list those that have not
   * arrived yet. Only the histories tell the difference, and they are believed only if the coins are not listed.
   */
  private async isImported(route: Route, exportID?: string): Promise<boolean> {
    if (!exportID) return false;
    const [source, destination] = route;
    if (this.signer.hasImported(destination, exportID)) return true;
    try {
      const { exportIDs } = await this.signer.getImportable(destination, source);
      if (exportIDs.includes(exportID)) return false;
      const [sent = [], received = []] = await Promise.all(route.map(this.readHistory));
      const exported = sent.find(({ txHash }) => txHash === exportID)?.emittedUtxos ?? [];
      const exportedIDs = new Set(exported.flatMap(({ utxoId }) => utxoId || []));
      const imported = received.flatMap(({ consumedUtxos = [] }) => consumedUtxos);
      return imported.some(({ utxoId = '' }) => exportedIDs.has(utxoId));
    } catch (error) {
      debug.error('Could not look for the import of a move', getErrorMessage(error));
      return false;
    }
  }
}
