/*
 * Runs a real anvil process to check its start, the methods it offers to wallets, and its end.
 */
import { expect, test, vi } from 'vitest';
import { Clock } from '../clock';
import { Anvils } from './anvil';

test("a node starts once, does not offer anvil's own methods to wallets, and can be stopped", async () => {
  const anvils = new Anvils(new Clock());
  const prepare = vi.fn(async () => {});
  const use = () => anvils.node('chain', { chainId: 77, prepare });
  // Both calls come before the node is ready, so the second must get the promise of the first.
  const [node] = await Promise.all([use(), use()]);
  expect(prepare).toHaveBeenCalledOnce();

  const toRequest = (method: string) => ({ jsonrpc: '2.0', id: 1, method, params: [] });
  expect(await node.serve(['eth_chainId', 'evm_mine'].map(toRequest))).toMatchObject([
    { result: '0x4d' },
    { error: { code: -32601 } },
  ]);

  anvils.stop();
  await vi.waitFor(() => expect(node.call('eth_chainId')).rejects.toThrow(), { timeout: 10_000 });
});
