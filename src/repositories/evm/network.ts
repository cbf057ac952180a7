import type { EvmWallet } from '@libs/evm/evmWallet';
import type { TimedRequest } from '@libs/http/fetchWithTimeout';
import type { ZodType } from 'zod';
import { HttpError } from '@/lib/http';
import { appService } from '@/services/appService';
import { isEVMChain } from '@/services/networks/chainFamilies';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import type { EvmChainConfig } from '@/types/chains';
import { readResponse } from '../webServices/readResponse';

/** Returns the selected EVM network. */
export function currentNetwork(): EvmChainConfig {
  const { chainName } = appService.wallet;
  if (!isEVMChain(chainName)) throw new Error(`${chainName} is not an EVM network`);
  return EVM_CHAINS_CONFIGS[chainName];
}

/** Returns the wallet's own network. The user may have selected another one since it was opened. */
export function networkOf({ node }: EvmWallet): EvmChainConfig {
  const network = Object.values(EVM_CHAINS_CONFIGS).find(({ chainId }) => chainId === node.chainId);
  if (!network) throw new Error(`No EVM network has the chain id ${node.chainId}`);
  return network;
}

/** Returns one of the explorer's lists about the wallet's address. */
export async function readExplorerList<Entry>(
  wallet: EvmWallet,
  path: string,
  schema: ZodType<Entry[]>,
  request?: TimedRequest,
): Promise<Entry[]> {
  const url = `${networkOf(wallet).apiUrl}/addresses/${wallet.address}/${path}`;
  try {
    return await readResponse(url, () => schema, request);
  } catch (error) {
    // Older explorers respond like this until the address has received something. A gateway also responds with 404 while
    // the explorer is away, but with another text, which can be JSON, too.
    const isUnused =
      error instanceof HttpError &&
      error.status === 404 &&
      /"message": ?"not found"/i.test(error.text);
    if (isUnused) return [];
    throw error;
  }
}
