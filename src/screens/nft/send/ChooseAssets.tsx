import { withoutGaps } from '@libs/http/rows';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CheckIcon } from '@/components/Icons/CheckIcon';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Text } from '@/components/UI/Text';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useDispatch } from '@/store/hooks';
import { TEMPLATE_ASSETS_LIMIT } from '@/store/nft/limits';
import { getNFTTemplateAssets } from '@/store/nft/templateAssets';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NftAssetRecord } from '@/types/nft';
import type { SendNFTScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { ListSpinner } from '../ListSpinner';
import { NftRow } from '../NftRow';
import { prepareNFTItem } from '../prepareNFTItem';
import { usePagination } from '../usePagination';
import { ChoiceList } from './ChoiceList';
import { useSelection } from './selection';

/**
 * Lists the account's assets of a template. They are loaded at every visit, because an asset may
 * have been sent from another device.
 */
export function ChooseAssets({ route, navigation }: SendNFTScreenProps<'ChooseAssets'>) {
  const { collectionName, templateId } = route.params;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { selectedNFTs } = useSelection();
  const [assets, setAssets] = useState<NftAssetRecord[]>();
  const [hasRequested, setRequested] = useState(false);

  const { isLoading, onEndReached: loadMore } = usePagination({
    limit: TEMPLATE_ASSETS_LIMIT,
    async loadMoreItems(page) {
      setRequested(true);
      const more = await dispatch(getNFTTemplateAssets(collectionName, templateId, page));
      setAssets((known = []) => {
        // If the account receives an asset between two requests, others move to the next page and
        // are returned twice.
        const ids = new Set(known.map(({ asset_id }) => asset_id));
        return [...known, ...withoutGaps(more).filter(({ asset_id }) => !ids.has(asset_id))];
      });
      // This page still has a gap for each unreadable asset, so that a full page counts as full.
      return more;
    },
  });
  useEffect(() => void loadMore(), [loadMore]);
  const hasFailed = hasRequested && !isLoading && !assets;

  return (
    <>
      {hasFailed ? (
        <View style={styles.failure}>
          <Text role="alert" style={styles.failureText}>
            {translate('errors.something_went_wrong')}
          </Text>
          <Button
            title={translate('buttons.refresh')}
            theme={EButtonTheme.darkOutline}
            onPress={loadMore}
          />
        </View>
      ) : (
        <ChoiceList
          data={assets}
          isLoading={!assets}
          keyExtractor={({ asset_id }) => asset_id}
          renderItem={renderAsset}
          onEndReached={assets && loadMore}
          onEndReachedThreshold={0.5}
          ListFooterComponent={assets && isLoading ? ListSpinner : null}
          testID="ChooseAssets-List"
        />
      )}
      {selectedNFTs.length > 0 && (
        <Button
          title={translate('buttons.selectRecipient')}
          onPress={() => navigation.navigate(EScreens.AddNFTRecipient)}
          style={styles.proceed}
        />
      )}
    </>
  );
}

const renderAsset = ({ item }: { item: NftAssetRecord }) => <TemplateAsset asset={item} />;

function TemplateAsset({ asset }: { asset: NftAssetRecord }) {
  const { selectedNFTs, toggleSelectedNFTs } = useSelection();
  const item = prepareNFTItem(asset);
  const isSelected = selectedNFTs.some(({ assetId }) => assetId === item.assetId);
  return (
    <NftRow
      title={item.assetName}
      leftTitleMultiline
      image={item.img}
      video={item.video}
      isChecked={isSelected}
      right={isSelected && <CheckIcon size={24} color={Colors.black} />}
      onPressHandler={() => toggleSelectedNFTs(item)}
    />
  );
}

const styles = StyleSheet.create({
  failure: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: MetricsSizes.medium },
  failureText: { fontSize: FontSize.medium, color: Colors.eerieBlack },
  proceed: {
    marginTop: MetricsSizes.small,
    marginHorizontal: MetricsSizes.large,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
