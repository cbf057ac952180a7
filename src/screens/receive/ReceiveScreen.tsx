import { ScrollView, StyleSheet, View } from 'react-native';
import { getNetworkIcon } from '@/components/Icons/networkIcons';
import { Button } from '@/components/UI/Button';
import { NotificationBanner } from '@/components/UI/NotificationBanner';
import { QRCode } from '@/components/UI/QRCode';
import { Text } from '@/components/UI/Text';
import { useShare } from '@/hooks/useShare';
import { useStatusBar } from '@/hooks/useStatusBar';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { appService } from '@/services/appService';
import { getOwnChain } from '@/store/account/ownChain';
import { useDispatch } from '@/store/hooks';
import type { TranslationKey } from '@/translations/table';
import { useTranslation } from '@/translations/translate';
import { ETavroChainsNames, NORVIX_CHAIN_NAME } from '@/types/chains';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/types/theme';
import { CopyRow } from './CopyRow';

const descriptions: Record<string, TranslationKey> = {
  [ETavroChainsNames.X]: 'descriptions.exchangeAddress',
  [ETavroChainsNames.C]: 'descriptions.contractAddress',
  [ETavroChainsNames.P]: 'descriptions.platformAddress',
};

/** Where others send the chosen token to. */
export function ReceiveScreen() {
  useStatusBar('light-content');
  const translate = useTranslation();
  const { share } = useShare();
  const { key, address } = useDispatch()(getOwnChain());
  const { wallet, constants } = appService;
  const description = wallet.isTavroWallet && descriptions[key];
  const network = wallet.isNorvixWallet ? constants.CURRENT_NET_DISPLAY_NAME : key;

  return (
    <View style={styles.screen}>
      <ScrollView bounces={false} showsVerticalScrollIndicator={false} style={styles.body}>
        <View style={styles.content}>
          <View style={styles.network}>
            {getNetworkIcon(wallet.chainName, 22)}
            <Text style={styles.networkName}>{network}</Text>
          </View>
          {description && <Text style={styles.description}>{translate(description)}</Text>}
          {key !== NORVIX_CHAIN_NAME && (
            <NotificationBanner message={translate('banners.verifyAddressMessage')} />
          )}
          {address !== '' && (
            <>
              <QRCode
                value={address}
                size={CODE_SIZE}
                quietZone={MetricsSizes.medium}
                label={`QR: ${address}`}
                style={styles.code}
                testID="ReceiveAsset_QR_code_wrapper"
              />
              <CopyRow caption={translate('descriptions.depositAddress')} value={address} />
            </>
          )}
        </View>
      </ScrollView>
      <Button
        title={translate('buttons.shareAddress')}
        onPress={() => share({ message: `${translate('address')}:\n${address}` })}
        disabled={address === ''}
        style={styles.share}
      />
    </View>
  );
}

const CODE_SIZE = layoutHelper.selectSmallScreenWidth(205, 245);

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.white },
  body: { flex: 1 },
  content: { alignItems: 'center', padding: MetricsSizes.large },
  network: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.small,
    marginBottom: MetricsSizes.medium,
  },
  networkName: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.eerieBlack,
  },
  description: {
    marginBottom: MetricsSizes.regular,
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
  code: {
    marginTop: MetricsSizes.small,
    borderWidth: 1,
    borderColor: Colors.whisper,
    borderRadius: 16,
  },
  share: {
    marginHorizontal: MetricsSizes.large,
    marginTop: MetricsSizes.small,
    marginBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
});
