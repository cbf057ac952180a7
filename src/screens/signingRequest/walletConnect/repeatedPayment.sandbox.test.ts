import { expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_MINUTE } from '@/lib/time';
import { PaidEarlierError } from '@/repositories/payments/payOnce';
import { appService } from '@/services/appService';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { EBlockchains } from '@/types/chains';
import type { WcRequest } from '@/types/signingRequests';
import { EStoreKeys } from '@/types/storeKeys';
import type { ApprovalTools } from '../requestKind';
import { sessionRequestKind } from './sessionRequestKind';

test('a payment that a site has asked for again before it knew of the first one is made once', async () => {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, 'ethereum');
  await appService.initialize();
  const kit = await web3wallet.require();
  const { pendingRequest } = kit.engine.signClient;
  const ask = async (id: number, sentAt = Date.now()) => {
    const request = { method: 'eth_sendTransaction', params: [{ to: `0x${'12'.repeat(20)}` }] };
    const wcSignRequest: object = { id, topic: 'baker', params: { chainId: 'eip155:1', request } };
    await pendingRequest.set(id, wcSignRequest as Parameters<typeof pendingRequest.set>[1]);
    return { wcSignRequest, sentAt } as WcRequest;
  };
  const sent: unknown[] = [];
  const deliver = vi.spyOn(kit, 'respondSessionRequest').mockImplementation(async (message) => {
    sent.push(message.response);
    await pendingRequest.delete(message.response.id, { code: 0, message: '' });
  });
  const sendCustomEvmTx = vi.fn(async () => `0x${sendCustomEvmTx.mock.calls.length}`);
  const repositories = { family: EBlockchains.EVM, transaction: { sendCustomEvmTx } };
  const fee = { quote: { transaction: {} } };
  const tools = { dispatch: () => '', repositories, fee } as unknown as ApprovalTools;
  const approve = (request: WcRequest) => sessionRequestKind.approve(request, tools);

  const [first, second] = [await ask(1), await ask(2)];
  await approve(first);
  await expect(approve(second)).rejects.toThrow(PaidEarlierError);
  await expect.poll(() => sent).toMatchObject([{ id: 1 }, { id: 2, result: '0x1' }]);

  // The site knows of the payment, and so means another one.
  await approve(await ask(3, Date.now() + ONE_MINUTE));
  await expect.poll(() => sent.at(-1)).toMatchObject({ id: 3, result: '0x2' });

  // The connection is lost before the site hears of the payment.
  deliver.mockReturnValue(new Promise(() => {}));
  await approve(await ask(4, Date.now() + 2 * ONE_MINUTE));
  await expect(approve(await ask(5, Date.now() + 3 * ONE_MINUTE))).rejects.toThrow(
    PaidEarlierError,
  );
  expect(sendCustomEvmTx).toHaveBeenCalledTimes(3);
});
