import { StyleSheet, View } from 'react-native';
import { EItemRowTypes } from '@/components/UI/ItemRow';
import { defaultToken, imageAt } from '@/components/UI/imageSource';
import { Text } from '@/components/UI/Text';
import { toNumbro } from '@/lib/numbers/display';
import { useSelector } from '@/store/hooks';
import { marketTokenBySymbolAndContractSelector } from '@/store/selectors/marketTokens';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { BaseAction } from './BaseAction';
import type { Transfer } from './transfer';

export function TransferRequestAction({ transfer }: { transfer: Transfer }) {
  const { contract, to, amount, precision, symbol } = transfer;
  const translate = useTranslation();
  const token = useSelector(marketTokenBySymbolAndContractSelector(symbol, contract));
  const format = { thousandSeparated: true, mantissa: precision, trimMantissa: true };
  return (
    <BaseAction
      type={EItemRowTypes.transfer}
      iconSource={token?.iconurl ? imageAt(token.iconurl) : defaultToken}
      iconStyle={styles.icon}
      wrapperIconStyles={styles.frame}
      fallbackSource={defaultToken}
      // The title wraps, because only the end of a name may distinguish it from an imitation.
      title={`${translate('titles.sendAsset.AddTokenRecipient')} @${to}`}
      // Any contract can call its token NVX, so an unlisted token shows its contract.
      subtitle={token?.name ?? `${symbol} · ${contract}`}
      right={
        <View style={styles.block}>
          {/* A site can call itself "Anna pays you 500 XUSDC", so the amount looks as it will in the history. */}
          <Text style={styles.amount}>{`-${toNumbro(amount).format(format)}`}</Text>
          <Text style={styles.symbol}>{symbol}</Text>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  icon: { width: 32, height: 32 },
  frame: { marginHorizontal: 4, marginRight: MetricsSizes.regular + 4 },
  block: { maxWidth: '45%', marginLeft: MetricsSizes.small, gap: MetricsSizes.tiny },
  amount: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    textAlign: 'right',
    color: Colors.negative,
  },
  symbol: {
    fontSize: FontSize.small,
    lineHeight: LineHeight.normal,
    textAlign: 'right',
    color: Colors.trolleyGrey,
  },
});
