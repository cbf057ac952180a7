import type { ChainName } from '@/types/chains';
import eth from '../../../assets/networksLogos/eth.png';
import ethTestnet from '../../../assets/networksLogos/eth-testnet.png';
import nvx from '../../../assets/networksLogos/nvx.png';
import nvxTestnet from '../../../assets/networksLogos/nvx-testnet.png';
import optimism from '../../../assets/networksLogos/optimism.png';
import optimismTestnet from '../../../assets/networksLogos/optimism-testnet.png';
import tavro from '../../../assets/networksLogos/tavro.png';
import tavroTestnet from '../../../assets/networksLogos/tavro-testnet.png';
import tavrol2 from '../../../assets/networksLogos/tavrol2.png';
import tavrol2Testnet from '../../../assets/networksLogos/tavrol2-testnet.png';
import { ImageWithPreloader } from '../UI/ImageWithPreloader';
import type { ImageSource } from '../UI/imageSource';

const logos: Record<ChainName, ImageSource> = {
  norvix: nvx,
  'norvix-test': nvxTestnet,
  tavro,
  'tavro-test': tavroTestnet,
  tavrol2,
  'tavrol2-test': tavrol2Testnet,
  ethereum: eth,
  sepolia: ethTestnet,
  optimism,
  'optimism-sepolia': optimismTestnet,
};
const logoByName = new Map<string, ImageSource>(Object.entries(logos));

/** Returns the logo of a network, or undefined if there is no network of that name. */
export const getNetworkIconSource = (chainName?: string): ImageSource | undefined =>
  chainName ? logoByName.get(chainName) : undefined;

export function getNetworkIcon(chainName?: string, width = 24) {
  const source = getNetworkIconSource(chainName);
  if (!source) return undefined;
  return <ImageWithPreloader source={source} imageStyle={{ width, height: width }} />;
}
