import { getAvatarSource } from '@/components/UI/avatarSource';
import { visibleText } from '@/lib/visibleText';
import { shortenAddress } from '@/services/accounts/accountNames';
import { isValidCAddress } from '@/services/keys/keyFormats';
import { useSelector } from '@/store/hooks';
import { selectAvailableAccounts } from '@/store/selectors/portfolio';
import { useTranslation } from '@/translations/translate';
import { type FilterModalProps, FilterSelectionModalInner } from './FilterSelectionModalInner';
import { useAccountFilters } from './useFilters';

export function AccountsFilterModal(props: FilterModalProps) {
  const translate = useTranslation();
  const controls = useAccountFilters();
  const accounts = useSelector(selectAvailableAccounts).map(({ id, address, tag }) => {
    const name = visibleText(tag ?? address);
    const title = isValidCAddress(name) ? shortenAddress(name) : name;
    return { id, title, icon: getAvatarSource() };
  });
  return (
    <FilterSelectionModalInner
      {...props}
      title={translate('titles.showAllAccounts')}
      data={accounts}
      controls={controls}
    />
  );
}
