import { expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { PaidEarlierError } from '@/repositories/payments/payOnce';
import { appService } from '@/services/appService';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { EBlockchains } from '@/types/chains';
import type { WcRequestEvent } from '@/types/signingRequests';
import { EStoreKeys } from '@/types/storeKeys';
import type { ApprovalTools } from '../requestKind';
import { approveRequest } from './approveRequest';

test('a site that asks twice before it hears of the payment is paid once', async () => {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, 'ethereum');
  await appService.initialize();
  const kit = await web3wallet.require();
  const { pendingRequest } = kit.engine.signClient;
  const ask = async (id: number) => {
    const request = { method: 'eth_sendTransaction', params: [{ to: `0x${'12'.repeat(20)}` }] };
    const event: object = { id, topic: 'baker', params: { chainId: 'eip155:1', request } };
    await pendingRequest.set(id, { ...event } as Parameters<typeof pendingRequest.set>[1]);
    return event as WcRequestEvent;
  };
  const sent: unknown[] = [];
  vi.spyOn(kit, 'respondSessionRequest').mockImplementation(async ({ response }) => {
    sent.push(response);
    await pendingRequest.delete(response.id, { code: 0, message: '' });
  });
  const sendCustomEvmTx = vi.fn(async () => `0x${sendCustomEvmTx.mock.calls.length}`);
  const repositories = { family: EBlockchains.EVM, transaction: { sendCustomEvmTx } };
  const fee = { quote: { transaction: {} } };
  const tools = { dispatch: () => '', repositories, fee } as unknown as ApprovalTools;

  const [first, second] = [await ask(1), await ask(2)];
  await approveRequest(first, tools);
  await expect.poll(() => sent).toMatchObject([{ id: 1, result: '0x1' }]);
  await expect(approveRequest(second, tools)).rejects.toThrow(PaidEarlierError);
  await expect.poll(() => sent).toMatchObject([{ id: 1 }, { id: 2, result: '0x1' }]);

  // The site has heard of the payment, and so means another one.
  await approveRequest(await ask(3), tools);
  await expect.poll(() => sent.at(-1)).toMatchObject({ id: 3, result: '0x2' });

  // The connection is lost before the site hears of the payment, and the user presses its button again.
  vi.spyOn(kit, 'respondSessionRequest').mockReturnValue(new Promise(() => {}));
  await approveRequest(await ask(4), tools);
  await expect(approveRequest(await ask(5), tools)).rejects.toThrow(PaidEarlierError);
  expect(sendCustomEvmTx).toHaveBeenCalledTimes(3);
});
