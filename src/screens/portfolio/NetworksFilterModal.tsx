import { getNetworkIcon } from '@/components/Icons/networkIcons';
import { useTranslation } from '@/translations/translate';
import { type FilterModalProps, FilterSelectionModalInner } from './FilterSelectionModalInner';
import { NETWORK_GROUP_ORDER, resolveNetwork } from './networkGroups';
import { useNetworkFilters } from './useFilters';

const networks = NETWORK_GROUP_ORDER.map(resolveNetwork).map((network) => ({
  id: network.networkGroupId,
  title: network.displayName,
  icon: getNetworkIcon(network.iconKey, 40),
}));

export function NetworksFilterModal(props: FilterModalProps) {
  const translate = useTranslation();
  const controls = useNetworkFilters();
  return (
    <FilterSelectionModalInner
      {...props}
      title={translate('titles.showAllNetworks')}
      data={networks}
      controls={controls}
    />
  );
}
