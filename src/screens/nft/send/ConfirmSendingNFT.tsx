import { FlashList } from '@shopify/flash-list';
import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { UnconfirmedNotice } from '@/components/payment/UnconfirmedNotice';
import { useMemoField } from '@/components/payment/useMemoField';
import { Button } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { EarlyTouchGuard } from '@/components/UI/EarlyTouchGuard';
import { Text } from '@/components/UI/Text';
import { usePayment } from '@/hooks/usePayment';
import { usePrefetchSigningData } from '@/hooks/usePrefetchSigningData';
import { creatorName } from '@/lib/creatorText';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { onlyScreen } from '@/services/navigation';
import { useDispatch } from '@/store/hooks';
import { reloadAfterTransfer } from '@/store/nft/collectionDetails';
import { sendNFTs } from '@/store/transactions/payments';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { SendNFTItem } from '@/types/nftRoutes';
import type { SendNFTScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { NftRow } from '../NftRow';
import { useSelection } from './selection';
import { displayName, MemoBox, RecipientBox } from './TransferFields';

/** Shows the NFTs and their recipient, and the button that sends all of them in one transfer. */
export function ConfirmSendingNFT({ route, navigation }: SendNFTScreenProps<'ConfirmSendingNFT'>) {
  const { recipient } = route.params;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { selectedNFTs, toggleSelectedNFTs } = useSelection();
  const { pay, isPaying, isUnconfirmed } = usePayment({ hasUnconfirmedNotice: true });
  const memo = useMemoField();
  usePrefetchSigningData();

  const count = selectedNFTs.length;
  const title = translate('titles.sendingNfts.nft', { count });
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);

  const canSend = count > 0 && !isPaying && !memo.error;
  // The memo and the assets are locked while the outcome of a transfer is unknown: with changes, a
  // retry would be a new transfer.
  const isLocked = isPaying || isUnconfirmed;

  async function send() {
    const assetIds = selectedNFTs.map(({ assetId }) => assetId);
    await dispatch(sendNFTs(assetIds, recipient.acc, memo.cleaned)).catch((error) => {
      debug.error('Error while sending NFTs', error);
      throw error;
    });
    dispatch(reloadAfterTransfer(selectedNFTs.map(({ collectionName }) => collectionName)));
  }

  // The result replaces the flow's screens, so that the user cannot go back to this button.
  function onPaid() {
    // A stranger's NFT could otherwise add a sentence to this one.
    const items = selectedNFTs.map(({ assetName }) => creatorName(assetName)).join(', ');
    const name = displayName(recipient) || recipient.acc;
    const text = translate('send.nfts.sent', { items, name });
    navigation.dispatch(onlyScreen(EScreens.SendingNFTResult, { title: text }));
  }

  const describeFailure = (reason: string) => translate('send.nfts.error', { reason });

  const renderItem = ({ item }: { item: SendNFTItem }) => (
    <NftRow
      title={item.assetName}
      leftTitleMultiline
      subtitle={
        <Text>
          {`${translate('titles.collection')} `}
          <Text style={styles.collection}>{item.collectionName}</Text>
        </Text>
      }
      // The id is needed because titles repeat: in each template the assets are numbered from 1.
      rightSubtitle={`${translate('titles.assetId')} ${item.assetId}`}
      rightSubtitleStyles={styles.assetId}
      useBottomRowAsColumn
      image={item.img}
      video={item.video}
      right={
        count > 1 &&
        !isLocked && (
          <ButtonIcon
            icon={<CrossIcon size={20} color={Colors.black} />}
            onPress={() => toggleSelectedNFTs(item)}
            accessibilityLabel={translate('send.nfts.remove', { item: item.assetName })}
          />
        )
      }
    />
  );

  return (
    <>
      <FlashList
        data={selectedNFTs}
        keyExtractor={({ assetId }) => assetId}
        renderItem={renderItem}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={
          <View style={styles.fields}>
            <RecipientBox recipient={recipient} />
            <MemoBox
              value={memo.typed}
              error={memo.error}
              onChangeText={memo.change}
              isLocked={isLocked}
            />
            <Text role="heading" style={styles.review}>
              {translate('titles.review')}
            </Text>
          </View>
        }
      />
      <View style={styles.submit}>
        {isUnconfirmed && <UnconfirmedNotice />}
        <EarlyTouchGuard>
          <Button
            title={translate('buttons.sendItems', { count })}
            onPress={() => canSend && pay({ send, onPaid, describeFailure })}
            disabled={!canSend}
            isLoading={isPaying}
            withEnterSubmit
            testID="ConfirmSendingNFT-SendButton"
          />
        </EarlyTouchGuard>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  fields: {
    gap: MetricsSizes.small,
    paddingTop: MetricsSizes.medium,
    paddingHorizontal: MetricsSizes.large,
  },
  review: {
    marginTop: MetricsSizes.regular,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    color: Colors.eerieBlack,
  },
  collection: { color: Colors.eerieBlack },
  assetId: { marginLeft: 0, textAlign: 'left', fontSize: FontSize.tiny },
  submit: {
    gap: MetricsSizes.regular,
    marginTop: MetricsSizes.small,
    marginHorizontal: MetricsSizes.large,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
