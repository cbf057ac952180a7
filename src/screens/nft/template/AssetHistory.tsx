import { StyleSheet } from 'react-native';
import { EmptyList } from '@/components/UI/EmptyList';
import { TabFlashList } from '@/components/UI/tabs/TabLists';
import { isRequestError, isRequestPending } from '@/lib/loadStatus';
import { BOTTOM_INSET } from '@/platform/layout/constants';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';
import {
  nftActiveAssetHistorySelector,
  nftActiveAssetHistoryStatusSelector,
  nftActiveAssetSelector,
} from '@/store/selectors/nft';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ENFTHistoryActions, NftHistoryItem } from '../NftHistoryItem';
import { assetMedia } from './assetMedia';

/** Lists the sales of the active asset. */
export function AssetHistory() {
  const translate = useTranslation();
  const asset = useSelector(nftActiveAssetSelector);
  const sales = useSelector(nftActiveAssetHistorySelector);
  const status = useSelector(nftActiveAssetHistoryStatusSelector);
  const actor = useSelector((state) => currentAuthSelector(state)?.actor);
  return (
    <TabFlashList
      // Without an active asset, the store may still hold the sales of another template's asset.
      data={asset.asset_id ? sales : undefined}
      keyExtractor={({ sale_id }) => sale_id}
      renderItem={({ item: sale }) => (
        <NftHistoryItem
          isDark
          title={asset.name}
          image={assetMedia(asset).image}
          price={sale.price}
          date={sale.block_time}
          token={{ symbol: sale.token_symbol, precision: sale.token_precision }}
          action={sale.buyer === actor ? ENFTHistoryActions.bought : ENFTHistoryActions.sold}
        />
      )}
      contentContainerStyle={{ paddingBottom: BOTTOM_INSET }}
      showsVerticalScrollIndicator={false}
      bounces={false}
      ListEmptyComponent={
        isRequestPending(status) ? null : (
          <EmptyList
            title={translate(
              isRequestError(status) ? 'errors.rpcError' : 'titles.noAssetHistoryYet',
            )}
            titleStyle={styles.title}
            wrapperStyle={styles.empty}
          />
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  title: { color: Colors.white },
  empty: { height: 'auto', paddingTop: 0 },
});
