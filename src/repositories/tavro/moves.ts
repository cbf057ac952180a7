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

/** The minimum amount for an offer to import, which is ten fees. Anybody can export dust to a wallet. */
const WORTH_IMPORTING = CENTIAVAX.value;

/** The newest export on a route. A node that lists it also knows the earlier ones. */
interface Transit {
  route: Route;
  exportID: string;
  /** The amount, including the fee of the import. */
  amount: BN;
  isImported?: boolean;
}

/** The exports by route. They outlive the wallet object, since an account can be left and opened again. */
export type Transits = Map<string, Transit>;

const keyOf = ([source, destination]: Route) => source + destination;

/**
 * Keeps track of one wallet's coins between export and import, when they are in no balance. The import of a
 * move requires no PIN, because the user has already confirmed the whole move.
 */
export class Moves {
  /** Whether there may be an unfinished move, since the app can be closed during one. */
  private mayBeUnfinished = true;
  private isUnderWay = false;

  constructor(
    private readonly signer: TxSigner,
    private readonly transits: Transits,
    /** Broadcasts a transaction only once, whatever the response. */
    private readonly pay: (
      route: Route,
      sign: () => Promise<SignedTx>,
      exportID?: string,
    ) => Promise<string>,
    private readonly readHistory: (chain: Chain) => Promise<TavroHistoryTx[]>,
  ) {}

  /** Exports an amount. After a success `import` must follow. */
  async export(route: Route, amount: BN, pay: () => Promise<string>): Promise<string> {
    this.isUnderWay = true;
    try {
      const exportID = await pay();
      this.transits.set(keyOf(route), { route, exportID, amount });
      return exportID;
    } catch (error) {
      this.isUnderWay = false;
      if (error instanceof UnconfirmedError) this.mayBeUnfinished = true;
      if (error instanceof UndecidedTxError) {
        this.transits.set(keyOf(route), { route, exportID: error.txID, amount });
      }
      throw error;
    }
  }

  /**
   * Resolves when the coins of the export have arrived. It also collects the coins of other unfinished
   * moves to this chain.
   */
  async import(source: Chain, destination: Chain, feeOnC?: BN): Promise<void> {
    const route: Route = [source, destination];
    const transit = this.transits.get(keyOf(route));
    const terms = {
      exportID: transit?.exportID,
      fee: feeOnC,
      amount: feeOnC && transit?.amount.sub(feeOnC),
    };
    const isRetry = !this.isUnderWay;
    this.isUnderWay = true;
    try {
      if (!isRetry || !(await this.hasArrived(transit))) {
        await this.importOn(route, terms).catch(async (error) => {
          const isImported = error instanceof PaidEarlierError || (await this.hasArrived(transit));
          if (!isImported) throw error;
        });
      }
      this.transits.delete(keyOf(route));
      const others = ROUTES.filter(([from, to]) => to === destination && from !== source);
      await this.collect(others, feeOnC);
    } catch (error) {
      this.mayBeUnfinished = true;
      throw error;
    } finally {
      this.isUnderWay = false;
    }
  }

  /**
   * Finds unfinished moves. It only reads, and never throws. If there are none, the node is not asked again
   * until a move fails, except while an export of this wallet is still to arrive.
   */
  async findUnfinished(): Promise<UnfinishedMove[]> {
    if (!this.mayBeUnfinished || this.isUnderWay) return [];
    this.mayBeUnfinished = false;
    const found = ROUTES.map(async ([sourceChain, destinationChain]) => {
      const found = await this.signer.getImportable(destinationChain, sourceChain);
      const { amount, fee, exportIDs } = found;
      if (amount < WORTH_IMPORTING) return [];
      const amounts = { amountBN: new BN(amount), feeBN: new BN(fee) };
      return [{ sourceChain, destinationChain, ...amounts, exportIDs }];
    });
    try {
      const moves = (await Promise.all(found)).flat();
      const isSettled = moves.length === 0 && (await this.haveAllArrived());
      if (!isSettled) this.mayBeUnfinished = true;
      return this.isUnderWay ? [] : moves;
    } catch (error) {
      this.mayBeUnfinished = true;
      debug.error('Could not look for unfinished moves', getErrorMessage(error));
      return [];
    }
  }

  private async haveAllArrived(): Promise<boolean> {
    const results = [...this.transits.values()].map((transit) => this.hasArrived(transit));
    return (await Promise.all(results)).every(Boolean);
  }

  private async collect(routes: readonly Route[], fee?: BN): Promise<void> {
    const imports = routes.map((route) =>
      this.importOn(route, { fee }).catch((error) => {
        if (error instanceof NothingToImportError || error instanceof DustError) return;
        this.mayBeUnfinished = true;
        debug.error('An earlier move could not be finished', getErrorMessage(error));
      }),
    );
    await Promise.all(imports);
  }

  async importOn(route: Route, terms: ImportTerms = {}): Promise<void> {
    const [source, destination] = route;
    const sign = () => this.signer[`import${destination}`](source, terms);
    await this.pay(route, sign, terms.exportID);
  }

  /**
   * Returns whether an export has been imported. This may have been done from the home screen, or by
   * another device with the same phrase. Then no node lists the export any more, as if it had not arrived
   * yet.
   */
  private async hasArrived(transit?: Transit): Promise<boolean> {
    if (!transit) return false;
    if (transit.isImported) return true;
    try {
      const [sent = [], received = []] = await Promise.all(transit.route.map(this.readHistory));
      const exported = sent.find(({ txHash }) => txHash === transit.exportID)?.emittedUtxos ?? [];
      const ids = new Set(exported.flatMap(({ utxoId }) => utxoId || []));
      const imported = received.flatMap(({ consumedUtxos = [] }) => consumedUtxos);
      transit.isImported = imported.some(({ utxoId = '' }) => ids.has(utxoId));
      return transit.isImported;
    } catch (error) {
      debug.error('Could not look for the import of a move', getErrorMessage(error));
      return false;
    }
  }
}
