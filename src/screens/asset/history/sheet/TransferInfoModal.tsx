import { StyleSheet, View } from 'react-native';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { defaultUserAvatar } from '@/components/UI/imageSource';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { Text } from '@/components/UI/Text';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { activeAssetChainSelector } from '@/store/selectors/activeAsset';
import { isStakingType } from '@/store/transfers/stakingTypes';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { translate, useTranslation } from '@/translations/translate';
import { useTransactionExplorer } from '../explorerLinks';
import type { TransferInfo } from '../transferInfo';
import { TavroTransferInfoBase, TavroTransferInfoStaking } from './TavroTransferInfo';
import { TransferDetails } from './TransferDetails';

interface Props {
  info: TransferInfo;
  isOpen: boolean;
  onClose: () => void;
}

const buildTavroTXNameFromType = (type = ''): string => type.replaceAll('_', ' ').replace('tx', '');

function actionOf({ sentToSelf, txName, type, isTransferFromMe }: TransferInfo): string {
  if (!appService.wallet.isTavroWallet) {
    return translate(isTransferFromMe ? 'transactions.sent' : 'transactions.received');
  }
  if (sentToSelf) return translate('transactions.sentToSelf');
  return txName || buildTavroTXNameFromType(type);
}

/** Shows the details of one entry of the history, as they were when the row was pressed. */
export function TransferInfoModal({ info, isOpen, onClose }: Props) {
  const translate = useTranslation();
  const { handleViewOnExplorer } = useTransactionExplorer(useSelector(activeAssetChainSelector));
  const { isNorvixWallet, isTavroWallet } = appService.wallet;
  const action = actionOf(info);
  const TavroDetails = isStakingType(info.type) ? TavroTransferInfoStaking : TavroTransferInfoBase;

  const sentence = info.isTransferFromMe ? 'transactions.youSent' : 'transactions.youReceived';
  const amount = info.currentCurrencyAmount ?? info.amountTokens ?? '';
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      label={translate('titles.transactions')}
      height={W_HEIGHT - STATUSBAR_HEIGHT}
      header={<SheetHeader title={info.date ?? ''} onClose={onClose} closeButtonSide="left" />}
      footer={
        <Button
          title={translate('buttons.viewOnExplorer')}
          theme={EButtonTheme.darkOutline}
          onPress={() => handleViewOnExplorer(info.transactionId)}
          style={styles.explorer}
        />
      }
      testID="TransferInfoModal"
    >
      <View style={styles.summary}>
        <ImageWithPreloader
          source={getAvatarSource(info.account?.avatar)}
          fallbackSource={defaultUserAvatar}
          imageStyle={styles.avatar}
        />
        {isNorvixWallet && (
          <Text style={styles.title}>
            {translate(sentence, { amount, name: info.account?.name ?? '' })}
          </Text>
        )}
        <Text style={styles.action}>{action.toUpperCase()}</Text>
      </View>
      <View style={styles.details}>
        {isTavroWallet ? <TavroDetails info={info} /> : <TransferDetails info={info} />}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  summary: {
    alignItems: 'center',
    gap: MetricsSizes.medium,
    paddingTop: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.large,
  },
  avatar: { width: 80, height: 80, borderRadius: 40 },
  title: {
    maxWidth: '100%',
    textAlign: 'center',
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.larger,
    lineHeight: LineHeight.extraLarge,
  },
  action: {
    overflow: 'hidden',
    paddingVertical: MetricsSizes.tiny,
    paddingHorizontal: MetricsSizes.regular,
    borderRadius: 13,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.regular,
    letterSpacing: 1,
    color: Colors.white,
    backgroundColor: Colors.eerieBlack,
  },
  details: { gap: MetricsSizes.regular, padding: MetricsSizes.large },
  explorer: {
    marginTop: MetricsSizes.small,
    marginHorizontal: MetricsSizes.large,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
