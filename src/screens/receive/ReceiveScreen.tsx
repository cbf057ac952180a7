/*
 * Presents the result of `useDepositAddresses`: a choice of chains, and below it either a spinner
 * or the address with its QR code, its memo and the warnings. Choosing a chain changes the state
 * of the hook, from which the screen renders again. The button at the bottom shares the address
 * or, after a failure, requests it again. If there is a memo, it is displayed and shared along
 * with the address, because a deposit needs both.
 */
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { OtherKeyWarning } from '@/components/accounts/OtherKeyWarning';
import { CrossChainSegments, getChainDisplayName } from '@/components/bridge/CrossChainSegments';
import { Button } from '@/components/UI/Button';
import { ErrorMessage } from '@/components/UI/ErrorMessage';
import { NotificationBanner } from '@/components/UI/NotificationBanner';
import { QRCode } from '@/components/UI/QRCode';
import { Text } from '@/components/UI/Text';
import { useShare } from '@/hooks/useShare';
import { useStatusBar } from '@/hooks/useStatusBar';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { appService } from '@/services/appService';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import type { TranslationKey } from '@/translations/table';
import { useTranslation } from '@/translations/translate';
import { ETavroChainsNames, NORVIX_CHAIN_NAME } from '@/types/chains';
import { CopyRow } from './CopyRow';
import { useDepositAddresses } from './useDepositAddresses';

/**
 * Only the chains of Tavro have a text. For another key the lookup gives undefined, and no
 * description is rendered.
 */
const descriptions: Record<string, TranslationKey> = {
  [ETavroChainsNames.X]: 'descriptions.exchangeAddress',
  [ETavroChainsNames.C]: 'descriptions.contractAddress',
  [ETavroChainsNames.P]: 'descriptions.platformAddress',
};

/** Shows the address to which others send the chosen token. */
export function ReceiveScreen() {
  useStatusBar('light-content');
  const translate = useTranslation();
  const { share } = useShare();
  // `choice` collects what is left, namely `segments`, `activeSegmentKey` and `onSegmentChange`,
  // and is spread onto the chain selector below.
  const { address, memo, failure, retry, isLoading, isSigning, ...choice } = useDepositAddresses();
  const { activeSegmentKey: key } = choice;
  const description = appService.wallet.isTavroWallet && descriptions[key];

  // For USDC on Ethereum, the message starts with "Address (USDC, Ethereum):" and has the address
  // on the next line. The button calls this only if there is an address and no failure.
  function shareAddress() {
    // What is sent to a deposit address on another network is lost, and so are coins that the bridge does not take.
    const coin = choice.segments.get(key)?.wallet?.symbol;
    // A chain without a bridge wallet has no coin. The filter drops the gap, so that the result is
    // "Sepolia ETH" and not ", Sepolia ETH".
    const place = [coin, getChainDisplayName(key)].filter(Boolean).join(', ');
    const lines = [`${translate('address')} (${place}):\n${address}`];
    // Whoever gets the message does not see the banner on this screen, so the demand to use both
    // the address and the memo is sent as well.
    if (memo) {
      const warning = translate('descriptions.addressAndMemoRequired');
      lines.push(`${translate('descriptions.memo')}: ${memo}`, `${warning}.`);
    }
    share({ message: lines.join('\n\n') });
  }

  // A fragment instead of a string, because only the part in brackets is bold.
  const memoCaption = (
    <>
      {translate('descriptions.memo')}
      <Text style={styles.required}>{` (${translate('descriptions.required')})`}</Text>
    </>
  );

  // While loading, the spinner replaces the address and the button, so that nothing can be copied
  // or shared for a chain whose address is still on its way. During signing, a text above the
  // spinner explains the request. `OtherKeyWarning` does not depend on the address and is rendered
  // next to a failure too, whereas the banner about the network is left out then, as there is no
  // address to warn about.
  return (
    <View style={styles.screen}>
      <CrossChainSegments {...choice} style={styles.segments} />
      {isLoading ? (
        <>
          {isSigning && (
            <Text style={[styles.description, styles.reason]}>
              {translate('signingRequest.depositAddress')}
            </Text>
          )}
          <ActivityIndicator size="large" color={Colors.black} style={styles.body} />
        </>
      ) : (
        <>
          <ScrollView bounces={false} showsVerticalScrollIndicator={false} style={styles.body}>
            <View style={styles.content}>
              {failure ? <ErrorMessage message={failure} /> : null}
              <OtherKeyWarning />
              {description && <Text style={styles.description}>{translate(description)}</Text>}
              {memo ? (
                <NotificationBanner
                  message={`${translate('descriptions.addressAndMemoRequired')}.`}
                />
              ) : null}
              {address ? (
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
              ) : null}
              {memo ? <CopyRow caption={memoCaption} value={memo} /> : null}
              {/* Above, it would push the address or its memo out of sight on a small phone. */}
              {key !== NORVIX_CHAIN_NAME && !failure && (
                <View style={styles.lastBanner}>
                  {/* Exchanges accept the same address for cheaper networks, on which the coins would be lost. */}
                  <NotificationBanner
                    message={`${translate('descriptions.onlyOverNetwork', { chain: getChainDisplayName(key) })} ${translate('banners.verifyAddressMessage')}`}
                  />
                </View>
              )}
            </View>
          </ScrollView>
          <Button
            title={translate(failure ? 'buttons.refresh' : 'buttons.shareAddress')}
            onPress={failure ? retry : shareAddress}
            disabled={!address && !failure}
            style={styles.share}
          />
        </>
      )}
    </View>
  );
}

/**
 * The side of the QR code, 165 or 245 depending on the width of the screen. It is worked out once
 * when the module loads, and the component reads it later, while rendering, which is why it can be
 * declared below.
 */
const CODE_SIZE = layoutHelper.selectSmallScreenWidth(165, 245);

/**
 * `content` centres its children, so `lastBanner` has to stretch itself to get the full width. The
 * bottom margin of `share` keeps the button clear of the safe area.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.white },
  body: { flex: 1 },
  segments: { marginTop: MetricsSizes.medium, marginHorizontal: MetricsSizes.large },
  content: {
    alignItems: 'center',
    paddingVertical: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.large,
  },
  lastBanner: { alignSelf: 'stretch', marginTop: MetricsSizes.regular },
  required: { fontFamily: FontFamily.inter.bold, color: Colors.black },
  description: {
    marginBottom: MetricsSizes.regular,
    textAlign: 'center',
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
  reason: { marginTop: MetricsSizes.regular, marginHorizontal: MetricsSizes.large },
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
