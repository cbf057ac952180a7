import { createContext, type ReactNode, useContext, useMemo, useReducer } from 'react';
import type { SendNFTItem } from '@/types/nftRoutes';

interface Selection {
  /** The chosen assets in the order in which they were chosen. */
  selectedNFTs: readonly SendNFTItem[];
  toggleSelectedNFTs: (item: SendNFTItem) => void;
}

const SendNFTContext = createContext<Selection | null>(null);

function toggled(items: readonly SendNFTItem[], item: SendNFTItem): readonly SendNFTItem[] {
  const others = items.filter(({ assetId }) => assetId !== item.assetId);
  return others.length < items.length ? others : [...items, item];
}

interface Props {
  initialItem?: SendNFTItem;
  children: ReactNode;
}

/**
 * Holds the assets to be sent, which may belong to several templates and collections. They are
 * never saved and are discarded with the flow.
 */
export function SendNFTContextProvider({ initialItem, children }: Props) {
  const [selectedNFTs, toggleSelectedNFTs] = useReducer(toggled, initialItem ? [initialItem] : []);
  const selection = useMemo(() => ({ selectedNFTs, toggleSelectedNFTs }), [selectedNFTs]);
  return <SendNFTContext value={selection}>{children}</SendNFTContext>;
}

export function useSelection(): Selection {
  const selection = useContext(SendNFTContext);
  if (!selection) throw new Error('useSelection must be used inside SendNFTContextProvider.');
  return selection;
}
