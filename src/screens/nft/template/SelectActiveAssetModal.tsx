/*
 * Shows a sheet in which the user picks one asset of the active template from a list that grows
 * page by page. The parent opens the sheet through the ref, while the open state stays inside the
 * component. The rows come from the store: the pagination hook uses only the length of a page that
 * it has loaded, not its items. A press on a row dispatches the new active asset and a request for
 * its history, and then closes the sheet.
 */
import { type Ref, useImperativeHandle, useState } from 'react';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { BOTTOM_INSET, W_HEIGHT } from '@/platform/layout/constants';
import { useDispatch, useSelector } from '@/store/hooks';
import { setNFTActiveAssetActionCreator } from '@/store/nft/actions';
import { TEMPLATE_ASSETS_LIMIT } from '@/store/nft/limits';
import {
  loadAssetHistory,
  loadMoreAssets,
  loadTemplateAssetsAndSetActive,
} from '@/store/nft/templateAssets';
import {
  nftActiveCollectionNameSelector,
  nftActiveTemplateAssetsSelector,
  nftActiveTemplateIdSelector,
} from '@/store/selectors/nft';
import { useTranslation } from '@/translations/translate';
import type { SheetHandle } from '../FiltersModal';
import { ListSpinner } from '../ListSpinner';
import { mintTitle, NftRow } from '../NftRow';
import { usePagination } from '../usePagination';
import { assetMedia } from './assetMedia';

/** Lists the account's assets of the active template. The chosen one becomes the active asset. */
export function SelectActiveAssetModal({ ref }: { ref: Ref<SheetHandle> }) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const collectionName = useSelector(nftActiveCollectionNameSelector) ?? '';
  const templateId = useSelector(nftActiveTemplateIdSelector) ?? '';
  const { assets } = useSelector(nftActiveTemplateAssetsSelector);
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  // Without a dependency list, the handle is rebuilt on each render, so `open` sees the current
  // assets, collection and template. With an empty list, it would go on using the values of the
  // first render.
  useImperativeHandle(ref, () => ({
    open() {
      setOpen(true);
      // The screen's own request for the assets may have failed.
      if (!assets) dispatch(loadTemplateAssetsAndSetActive(collectionName, templateId));
    },
  }));

  // Paging starts at 2 because `loadTemplateAssetsAndSetActive` is what requests the first assets.
  // The limit has to match the size of a full page, since a page of any other length ends the
  // paging.
  const { isLoading, onEndReached } = usePagination({
    limit: TEMPLATE_ASSETS_LIMIT,
    page: 2,
    loadMoreItems: (page) => dispatch(loadMoreAssets(collectionName, templateId, page)),
  });

  // Nothing here waits for the history, so the sheet closes at once even if that request is slow.
  function choose(assetId: string) {
    dispatch(setNFTActiveAssetActionCreator(assetId));
    dispatch(loadAssetHistory(assetId));
    close();
  }

  const title = translate('titles.selectAsset');
  return (
    <Sheet
      isOpen={isOpen}
      onClose={close}
      label={title}
      isDark
      withoutScrollView
      height={W_HEIGHT * 0.75}
      header={<SheetHeader isDark title={title} onClose={close} />}
    >
      <SheetList
        data={assets}
        keyExtractor={({ asset_id }) => asset_id}
        renderItem={({ item: asset }) => (
          <NftRow
            isDark
            title={mintTitle(asset.name, asset.template_mint)}
            leftTitleMultiline
            {...assetMedia(asset)}
            onPressHandler={() => choose(asset.asset_id)}
          />
        )}
        // The second page must not load before the first.
        onEndReached={assets?.length ? onEndReached : undefined}
        onEndReachedThreshold={0.5}
        ListFooterComponent={isLoading ? <ListSpinner isDark /> : null}
        contentContainerStyle={{ paddingBottom: BOTTOM_INSET }}
        testID="NFTTemplate-Assets"
      />
    </Sheet>
  );
}
