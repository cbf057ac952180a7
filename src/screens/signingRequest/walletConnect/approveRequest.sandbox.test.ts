/*
 * Calls `approveRequest` for a `personal_sign` request whose chain id is an empty string, with the
 * response service mocked, and checks that the caller gets the error, that nothing is signed and
 * that the site gets one error response.
 */
import { expect, test, vi } from 'vitest';
import { respond } from '@/services/walletConnect/responses';
import { EBlockchains } from '@/types/chains';
import type { WcRequestEvent } from '@/types/signingRequests';
import type { ApprovalTools } from '../requestKind';
import { approveRequest } from './approveRequest';

vi.mock('@/services/walletConnect/responses', () => ({ respond: vi.fn(), isAwaited: () => true }));

test('a request without a chain id is rejected without a signature, and the site gets a response', async () => {
  const address = `0x${'12'.repeat(20)}`;
  const params = { chainId: '', request: { method: 'personal_sign', params: ['0x68', address] } };
  const request = { id: 7, params } as WcRequestEvent;
  const personalSign = vi.fn();
  const repositories = { family: EBlockchains.EVM, transaction: { personalSign } };
  const tools = { dispatch: () => address, repositories } as unknown as ApprovalTools;

  await expect(approveRequest(request, tools)).rejects.toThrow('No chain ID provided');
  expect(personalSign).not.toHaveBeenCalled();
  // The error has neither of the types that `approveRequest` treats specially, so this one
  // response comes from its `finally` block.
  expect(respond).toHaveBeenCalledExactlyOnceWith(
    request,
    expect.objectContaining({ id: 7, error: expect.anything() }),
  );
});
