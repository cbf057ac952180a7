import { expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { appService } from '@/services/appService';
import { askUser } from '@/services/feedback/askUser';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { findRepeated } from '@/services/web/siteReceipts';
import { EBlockchains } from '@/types/chains';
import type { WcRequest } from '@/types/signingRequests';
import { EStoreKeys } from '@/types/storeKeys';
import type { ApprovalTools } from '../requestKind';
import { sessionRequestKind } from './sessionRequestKind';

vi.mock('@/services/feedback/askUser', () => ({ askUser: vi.fn() }));
vi.mock('@/services/web/siteReceipts', { spy: true });

test('a request that repeats a payment gets its receipt, unless the user wants another payment', async () => {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, 'ethereum');
  await appService.initialize();
  const kit = await web3wallet.require();
  const { pendingRequest } = kit.engine.signClient;
  const ask = async (id: number) => {
    // The user has connected the site again for each request, because it seemed to hang.
    const topic = `baker ${id}`;
    const request = { method: 'eth_sendTransaction', params: [{ to: `0x${'12'.repeat(20)}` }] };
    const wcSignRequest: object = { id, topic, params: { chainId: 'eip155:1', request } };
    await pendingRequest.set(id, wcSignRequest as Parameters<typeof pendingRequest.set>[1]);
    return { wcSignRequest } as WcRequest;
  };
  const sent: unknown[] = [];
  vi.spyOn(kit, 'respondSessionRequest').mockImplementation(async (message) => {
    sent.push(message.response);
    await pendingRequest.delete(message.response.id, { code: 0, message: '' });
  });
  const sendCustomEvmTx = vi.fn(async () => `0x${sendCustomEvmTx.mock.calls.length}`);
  const repositories = { family: EBlockchains.EVM, transaction: { sendCustomEvmTx } };
  const fee = { quote: { transaction: {} } };
  let payer = '0xA';
  const tools = { dispatch: () => payer, repositories, fee } as unknown as ApprovalTools;
  const approve = (request: WcRequest) => sessionRequestKind.approve(request, tools);

  await approve(await ask(1));
  vi.mocked(askUser).mockResolvedValueOnce(false);
  await approve(await ask(2));
  vi.mocked(askUser).mockResolvedValueOnce(true);
  await approve(await ask(3));
  // The user makes the same payment with another account, which is no repetition.
  payer = '0xB';
  await approve(await ask(4));
  expect(askUser).toHaveBeenCalledTimes(2);
  // The app was closed during the first payment, and the user wants no second one.
  vi.mocked(findRepeated).mockResolvedValueOnce({});
  await approve(await ask(5));
  await expect
    .poll(() => sent)
    .toMatchObject([
      { id: 1, result: '0x1' },
      { id: 2, result: '0x1' },
      { id: 3, result: '0x2' },
      { id: 4, result: '0x3' },
      { id: 5, error: { message: expect.stringContaining('may still go through') } },
    ]);
});
