import type { StyleProp, ViewStyle } from 'react-native';
import { SegmentedControlComponent } from '@/components/UI/SegmentedControlComponent';
import { reportIfBridgeRefused } from '@/hooks/bridge/reportIfBridgeRefused';
import type { ChainSegmentMap } from '@/hooks/bridge/useCrossChainSegments';
import { appService } from '@/services/appService';
import { NORVIX_CHAIN_NAME } from '@/types/chains';

/** Returns the display name for a segment's key: for "Norvix" that of the current network, else the key. */
export const getChainDisplayName = (key: string): string =>
  key === NORVIX_CHAIN_NAME ? appService.constants.CURRENT_NET_DISPLAY_NAME : key;

interface Props {
  segments: ChainSegmentMap;
  activeSegmentKey: string;
  onSegmentChange: (key: string) => void;
  style?: StyleProp<ViewStyle>;
}

/** The control for choosing a chain. It is disabled in Tavro and EVM wallets, which have no bridge. */
export function CrossChainSegments({ segments, activeSegmentKey, onSegmentChange, style }: Props) {
  const keys = [...segments.keys()];
  return (
    <SegmentedControlComponent
      values={keys}
      labels={keys.map(getChainDisplayName)}
      selectedIndex={keys.indexOf(activeSegmentKey)}
      onValueChange={(key) => {
        if (!reportIfBridgeRefused(key)) onSegmentChange(key);
      }}
      disabled={!appService.wallet.isNorvixWallet}
      style={style}
      testID="CrossChainSegments"
    />
  );
}
