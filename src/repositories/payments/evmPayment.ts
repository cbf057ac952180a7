import type { EvmNode } from '@libs/evm/evmNode';
import type { EvmWallet, SignedEvmTransaction } from '@libs/evm/evmWallet';
import type { EvmTransactionRequest } from '@libs/evm/types';
import { type NonceOptions, type NonceTransaction, signWithNonce } from './evmSender';
import type { SignedPayment } from './payOnce';

/**
 * Signs a payment on an EVM network or the C-Chain for `payOnce`. The receipt is the transaction's hash.
 * Values in the request are signed unchanged.
 */
export async function signEvmPayment(
  wallet: EvmWallet,
  request: EvmTransactionRequest,
  options: NonceOptions,
): Promise<SignedPayment<string>> {
  return signWithNonce(wallet, options, async (nonce) =>
    evmTransaction(wallet.node, await wallet.signTransaction({ ...request, nonce })),
  );
}

const evmTransaction = (node: EvmNode, { raw, hash }: SignedEvmTransaction): NonceTransaction => ({
  id: hash,
  async broadcast() {
    const accepted = await node.request('eth_sendRawTransaction', raw);
    if (accepted !== hash) throw new Error('The node returned the hash of another transaction');
  },
  async findState() {
    const [receipt, transaction] = await Promise.all([
      node.request<{ status?: string } | null>('eth_getTransactionReceipt', hash),
      node.request('eth_getTransactionByHash', hash),
    ]);
    if (receipt) return receipt.status === '0x0' ? 'reverted' : 'executed';
    return transaction ? 'pending' : undefined;
  },
});
