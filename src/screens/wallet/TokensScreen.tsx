import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { isTokenFound } from '@/components/tokens/isTokenFound';
import { keyOfAsset } from '@/components/tokens/shownAssets';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Header } from '@/components/UI/Header';
import { LoadFailure } from '@/components/UI/LoadFailure';
import { SearchableList } from '@/components/UI/SearchableList';
import { useStatusBar } from '@/hooks/useStatusBar';
import { isRequestError } from '@/lib/loadStatus';
import { BOTTOM_INSET, HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { safelyGoBack } from '@/services/navigation';
import { useSelector } from '@/store/hooks';
import { activeAssetChainSelector } from '@/store/selectors/activeAsset';
import { assetsTokensSelector } from '@/store/selectors/assets';
import { tokensLoadStatusSelector } from '@/store/selectors/heldAssets';
import { findSameToken } from '@/store/selectors/tokenIdentity';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ETokenActionTypes, type WalletScreenProps } from '@/types/routes';
import { getEligibleTokens } from './eligibleTokens';
import { TransferToken } from './TransferToken';
import { useWalletRefresh } from './useWalletRefresh';

/** The pause in typing, in milliseconds, after which the search starts. */
const SEARCH_TOKENS_DEBOUNCE = 300;

/** Lets the user choose the token to send, receive or move to another chain. */
export function TokensScreen({ navigation, route }: WalletScreenProps<'Tokens'>) {
  useStatusBar('light-content');
  const translate = useTranslation();
  const { title, actionType } = route.params;
  const tokens = useSelector(assetsTokensSelector);
  const hasFailed = isRequestError(useSelector(tokensLoadStatusSelector)) && tokens.length === 0;
  const { reload } = useWalletRefresh();
  const sourceChain = useSelector(activeAssetChainSelector);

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
            accessibilityLabel={translate(isDestination ? 'screenReader.back' : 'buttons.close')}
          />
        }
        containerStyle={styles.header}
      />
      {hasFailed ? (
        <LoadFailure reload={reload} testID="Tokens-Failure" />
      ) : (
        <SearchableList
          items={getEligibleTokens(tokens, actionType, sourceChain)}
          keyOf={keyOfAsset}
          matches={isTokenFound}
          // The list keeps the tokens that the last search found. Their amounts may have been loaded
          // or have changed since then, so the token is looked up again.
          renderRow={(token) => (
            <TransferToken token={findSameToken(tokens, token) ?? token} type={actionType} />
          )}
          delay={SEARCH_TOKENS_DEBOUNCE}
          margin={MetricsSizes.large}
          listStyle={styles.list}
          testIDs={{ list: 'Tokens-List' }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.white },
  // The page that opens after the choice has a header of the same height.
  header: { minHeight: HEADER_MIN_HEIGHT, justifyContent: 'center' },
  list: { paddingBottom: BOTTOM_INSET + MetricsSizes.medium },
});
