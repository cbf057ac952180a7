import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { formatAddress, formatID, parseID } from '@libs/tavro-client/kit/addresses';
import { RefusedError } from '@libs/tavro-client/kit/errors';
import { utxoID } from '@libs/tavro-client/kit/formats';
import type { TavroNetwork } from '@libs/tavro-client/kit/network';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import { TxSigner } from '@libs/tavro-client/kit/txSigner';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { readHistoryOf } from '../tavro/history';
import { type NonceOptions, signWithNonce } from './evmSender';
import type { PaymentStatus, SignedPayment } from './payOnce';

/** The outcome is unknown. The error contains the transaction's id, so that its status can be followed. */
export class UndecidedTxError extends UnconfirmedError {
  constructor(readonly txID: string) {
    super();
  }
}

/** Signs a transaction for `payOnce`. The receipt is the transaction's id. */
export type SignTavroPayment = (
  wallet: TavroWallet,
  options: NonceOptions,
  sign: (signer: TxSigner) => Promise<SignedTx>,
) => Promise<SignedPayment<string>>;

/**
 * Signs a transaction that spends outputs. It spends an output of each `open` one, so that the chain executes
 * only one of them.
 */
export const signSpending: SignTavroPayment = async (wallet, { open }, sign) => {
  const earlier = open.flatMap((payment) => (payment instanceof TavroPayment ? payment.tx : []));
  const tx = await sign(new TxSigner(wallet, { earlier }));
  return new TavroPayment(wallet.network, tx, wallet.addresses(tx.chain.chain));
};

/** Signs an export from the C-Chain. It has a nonce, like the payments on that chain. */
export const signExportFromC: SignTavroPayment = (wallet, options, sign) =>
  signWithNonce(wallet.evm, options, async (nonce) => {
    const tx = await sign(new TxSigner(wallet, { nonce }));
    return {
      id: tx.txID,
      isSentOnlyWhenExecuted: true,
      broadcast: () => broadcast(tx),
      async findState() {
        const verdict = await tx.getVerdict();
        if (verdict.is === 'accepted') return 'executed';
        return verdict.is === 'undecided' && verdict.isProcessing ? 'pending' : undefined;
      },
    };
  });

async function broadcast(tx: SignedTx): Promise<void> {
  await tx.submit().catch((error) => {
    if (error instanceof RefusedError) throw error;
    debug.error('The outcome of a Tavro transaction is unknown', error);
    throw new UndecidedTxError(tx.txID);
  });
}

class TavroPayment implements SignedPayment<string> {
  readonly id: string;
  readonly isExclusive = true;

  /** A payment outlives its wallet, and so must not refer to it: the wallet contains the keys. */
  constructor(
    private readonly network: TavroNetwork,
    readonly tx: SignedTx,
    /** The wallet's addresses on the chain, among them that of the change. */
    private readonly ownAddresses: readonly string[],
  ) {
    this.id = tx.txID;
  }

  async broadcast(): Promise<string> {
    await broadcast(this.tx);
    return this.id;
  }

  async lookUp(): Promise<PaymentStatus<string>> {
    const verdict = await this.tx.getVerdict();
    if (verdict.is === 'accepted') return { is: 'accepted', receipt: this.id };
    if (await this.isReplaced()) return { is: 'void' };
    // A node may have refused only a copy, and lag behind the one that has accepted the transaction.
    return { is: verdict.is === 'rejected' ? 'refused' : 'open' };
  }

  /**
   * Returns whether another transaction has spent an output of this one, for example on another device.
   *
   * The history is believed only if the node does not list the outputs any more. As long as it lists one, the
   * next attempt can spend it too, and so exclude this one. If the node lists the change, this transaction itself
   * has been executed, even if a lagging node does not know that yet.
   */
  private async isReplaced(): Promise<boolean> {
    const { chain, coins, txID } = this.tx;
    const outputIDs = coins.map(utxoID);
    const knownSpenders = outputIDs.flatMap((id) => chain.spentBy.get(id) ?? []);
    if (knownSpenders.some((id) => id !== txID)) return true;
    const { utxos } = await chain.getUTXOs(this.ownAddresses);
    const ownID = parseID(txID);
    if (utxos.some((utxo) => utxo.txID === ownID || outputIDs.includes(utxoID(utxo)))) return false;
    const owners = [...new Set(coins.flatMap(({ output }) => output.addresses))];
    const idsInHistory = outputIDs.map(formatID);
    const addresses = owners.map((owner) => formatAddress(chain.chain, this.network.hrp, owner));
    return (await readHistoryOf(this.network, chain.chain, addresses)).some(
      ({ txHash, consumedUtxos = [] }) =>
        txHash !== txID && consumedUtxos.some(({ utxoId = '' }) => idsInHistory.includes(utxoId)),
    );
  }
}
