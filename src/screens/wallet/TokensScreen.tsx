import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Header } from '@/components/UI/Header';
import { SearchBar } from '@/components/UI/SearchBar';
import { getEligibleTokens, searchTokens } from '@/components/wallet/eligibleTokens';
import { TransferToken } from '@/components/wallet/TransferToken';
import { useDebounce } from '@/hooks/useDebounce';
import { useStatusBar } from '@/hooks/useStatusBar';
import { BOTTOM_INSET } from '@/platform/layout/constants';
import { SEARCH_TOKENS_DEBOUNCE } from '@/repositories/constants';
import { safelyGoBack } from '@/services/navigation';
import { useSelector } from '@/store/hooks';
import { activeAssetChainSelector } from '@/store/selectors/activeAsset';
import { assetsTokensSelector } from '@/store/selectors/assets';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { useTranslation } from '@/translations/translate';
import { ETokenActionTypes, type WalletScreenProps } from '@/types/routes';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/types/theme';

const keyOf = ({ symbol, name, contract, chain }: WalletAsset) =>
  [symbol, name, contract, chain].join(':');

/** Picks the token that is to be sent, received or moved. */
export function TokensScreen({ navigation, route }: WalletScreenProps<'Tokens'>) {
  useStatusBar('dark-content');
  const translate = useTranslation();
  const { title, actionType } = route.params;
  const tokens = useSelector(assetsTokensSelector);
  const sourceChain = useSelector(activeAssetChainSelector);
  const eligible = getEligibleTokens(tokens, actionType, sourceChain);

  // The list stands still: new balances must not put another token under the finger.
  const [search, setSearch] = useState({ query: '', found: eligible });
  const isStillLoading = search.found.length === 0 && search.query === '' && eligible.length > 0;
  if (isStillLoading) setSearch({ query: '', found: eligible });
  const onSearch = useDebounce(
    (query: string) => setSearch({ query, found: searchTokens(eligible, query) }),
    SEARCH_TOKENS_DEBOUNCE,
  );

  const isDestination = actionType === ETokenActionTypes.crossChainSwapDestination;
  const BackIcon = isDestination ? SmallArrowLeftIcon : CrossIcon;
  return (
    <View style={styles.screen}>
      <Header
        title={title}
        headerLeft={
          <ButtonIcon
            icon={<BackIcon color={Colors.white} />}
            onPress={safelyGoBack(navigation)}
            accessibilityLabel={translate('buttons.close')}
          />
        }
      />
      <View style={styles.search}>
        <SearchBar light onSearch={onSearch} />
      </View>
      <FlashList
        data={search.found}
        keyExtractor={keyOf}
        renderItem={({ item }) => <TransferToken token={item} type={actionType} />}
        extraData={actionType}
        ListEmptyComponent={
          search.query ? (
            <Text style={styles.nothing}>{translate('titles.noItemsFound')}</Text>
          ) : null
        }
        contentContainerStyle={styles.list}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        testID="Tokens-List"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.white },
  search: { padding: MetricsSizes.large, paddingBottom: MetricsSizes.small },
  list: { paddingBottom: BOTTOM_INSET + MetricsSizes.medium },
  nothing: {
    marginTop: MetricsSizes.extraHuge,
    textAlign: 'center',
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    color: Colors.grey,
  },
});
