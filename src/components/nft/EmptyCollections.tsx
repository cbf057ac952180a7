import { StyleSheet } from 'react-native';
import { EmptyList } from '@/components/UI/EmptyList';
import { openUrl } from '@/lib/links';
import { isRequestPending } from '@/lib/loadStatus';
import {
  BOTTOM_INSET,
  TAB_BAR_HEIGHT,
  W_HEIGHT,
  WALLET_HEADER_HEIGHT,
} from '@/platform/layout/constants';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { nftCollectionInitLoadStatusSelector } from '@/store/selectors/nft';
import { LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/**
 * The content of an empty list of collections, or of a collection's NFTs. After an error it must not say
 * that the user has none.
 */
export function EmptyCollections({ hasFailed }: { hasFailed: boolean }) {
  const translate = useTranslation();
  if (isRequestPending(useSelector(nftCollectionInitLoadStatusSelector))) return null;
  if (hasFailed)
    return <EmptyList title={translate('errors.rpcError')} wrapperStyle={styles.message} />;
  return (
    <EmptyList
      title={translate('titles.noCollectionsYet')}
      subtitle={translate('descriptions.emptyCollectionsHint')}
      button={{
        title: translate('buttons.goToNorvixMarket'),
        onPress: () => openUrl(appService.constants.NORVIX_MARKET_URL ?? ''),
      }}
      wrapperStyle={styles.message}
    />
  );
}

/** The height of the home's header and tabs, and of the list's title. */
const HEIGHT_ABOVE = WALLET_HEADER_HEIGHT + 48 + MetricsSizes.extraHuge + LineHeight.large;
const HEIGHT = W_HEIGHT - HEIGHT_ABOVE - TAB_BAR_HEIGHT - BOTTOM_INSET;

const styles = StyleSheet.create({
  // Without this minimum the button would cover the hint on a small phone. With it the content scrolls.
  message: { height: Math.max(HEIGHT, 240), paddingTop: 0, paddingBottom: MetricsSizes.medium },
});
