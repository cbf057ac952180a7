import type { StyleProp, ViewStyle } from 'react-native';
import { SegmentedControlComponent } from '@/components/UI/SegmentedControlComponent';
import { refusesBridge } from '@/hooks/bridge/refusesBridge';
import type { ChainSegmentMap } from '@/hooks/bridge/useCrossChainSegments';
import { appService } from '@/services/appService';
import { NORVIX_CHAIN_NAME } from '@/types/chains';

/** The key "Norvix" reads as the name of the network; every other key is a name already. */
export const getChainDisplayName = (key: string): string =>
  key === NORVIX_CHAIN_NAME ? appService.constants.CURRENT_NET_DISPLAY_NAME : key;

interface Props {
  segments: ChainSegmentMap;
  activeSegmentKey: string;
  onSegmentChange: (key: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** The choice of a chain. Tavro and EVM wallets have one only. */
export function CrossChainSegments({ segments, activeSegmentKey, onSegmentChange, style }: Props) {
  const keys = [...segments.keys()];
  return (
    <SegmentedControlComponent
      values={keys}
      labels={keys.map(getChainDisplayName)}
      selectedIndex={keys.indexOf(activeSegmentKey)}
      onValueChange={(key) => refusesBridge(key) || onSegmentChange(key)}
      disabled={!appService.wallet.isNorvixWallet}
      style={style}
      testID="CrossChainSegments"
    />
  );
}
