import { ScrollView, StyleSheet, View } from 'react-native';
import { OtherKeyWarning } from '@/components/accounts/OtherKeyWarning';
import { CopyIcon } from '@/components/Icons/CopyIcon';
import { Button } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { QRCode } from '@/components/UI/QRCode';
import { Text } from '@/components/UI/Text';
import { useCopyString } from '@/hooks/useCopyString';
import { useShare } from '@/hooks/useShare';
import { useStatusBar } from '@/hooks/useStatusBar';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { NORVIX_MAINNET_DISPLAY_NAME } from '@/types/chains';

const BOX_SIZE = layoutHelper.selectSmallScreenWidth(210, 250);

/** Shows the account's name, which is the address for receiving NFTs. */
export function ReceiveNFT() {
  useStatusBar('light-content');
  const translate = useTranslation();
  const { copyString } = useCopyString();
  const { share } = useShare();
  const actor = useSelector((state) => currentAuthSelector(state)?.actor ?? '');
  return (
    <View style={styles.screen}>
      <ScrollView bounces={false} showsVerticalScrollIndicator={false}>
        <OtherKeyWarning style={styles.warning} />
        <View style={styles.box} testID="ReceiveNFT_QRCode_Wrapper">
          {actor ? (
            <QRCode value={actor} size={BOX_SIZE - 20} quietZone={20} label={`QR: ${actor}`} />
          ) : null}
        </View>
        <Text style={styles.caption}>
          {`${NORVIX_MAINNET_DISPLAY_NAME} ${translate('address')}`.toUpperCase()}
        </Text>
        <View style={styles.row}>
          <Text selectable style={styles.name} testID="ReceiveNFT_Address">
            {actor}
          </Text>
          <ButtonIcon
            icon={<CopyIcon size={22} />}
            onPress={() => copyString(actor)}
            accessibilityLabel={translate('buttons.copy')}
            testID="ReceiveNFT_CopyAddressButton"
          />
        </View>
      </ScrollView>
      <Button
        title={translate('buttons.shareAddress')}
        onPress={() => share({ message: actor })}
        disabled={!actor}
        style={styles.share}
        testID="ReceiveNFT_ShareButton"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: MetricsSizes.large, backgroundColor: Colors.white },
  warning: { marginTop: MetricsSizes.medium },
  box: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: BOX_SIZE,
    height: BOX_SIZE,
    marginVertical: MetricsSizes.extraHuge,
    borderWidth: 1,
    borderRadius: 24,
    borderColor: Colors.silver,
  },
  caption: {
    marginBottom: MetricsSizes.small,
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.tiny,
    letterSpacing: 1,
    color: Colors.grey,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    overflow: 'hidden',
    padding: MetricsSizes.regular,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.whisper,
  },
  name: { flex: 1, fontSize: FontSize.regular, letterSpacing: 0.7, color: Colors.eerieBlack },
  share: { marginTop: MetricsSizes.small, marginBottom: layoutHelper.getSafeAreaBottomMargin() },
});
