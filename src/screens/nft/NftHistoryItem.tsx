import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '@/components/UI/Text';
import { creatorText } from '@/lib/creatorText';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { time } from '@/lib/time';
import { buildPriceWithPrecision } from '@/store/selectors/nftPrices';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { NftRow } from './NftRow';

export const ENFTHistoryActions = { sold: 0, bought: 1 } as const;
export type ENFTHistoryActions = (typeof ENFTHistoryActions)[keyof typeof ENFTHistoryActions];

interface Props {
  title?: string;
  action: ENFTHistoryActions;
  /** The price in the token's base units. */
  price: string | number;
  token: { symbol: string; precision: number };
  image?: string;
  /** The date in milliseconds since the epoch. */
  date: string | number;
  isDark?: boolean;
}

/** The row of one sale on the market. */
export const NftHistoryItem = memo(function NftHistoryItem(sale: Props) {
  const { token, isDark } = sale;
  const translate = useTranslation();
  const amount = buildPriceWithPrecision(sale.price, token.precision) ?? 0;
  const label = translate(sale.action === ENFTHistoryActions.sold ? 'soldFor' : 'boughtFor');
  const trimMantissa = true;
  const withoutSuffix = true;
  const grey = isDark ? styles.onDark : styles.onLight;
  return (
    <NftRow
      title={creatorText(sale.title)}
      image={sale.image}
      isDark={isDark}
      subtitle={
        <>
          <Text style={grey}>{`${label} `}</Text>
          {displayNumberAsAsset(amount, token.symbol, token.precision, trimMantissa)}
        </>
      }
      leftSubtitleMultiline
      leftSubtitleStyles={isDark ? styles.lightAmount : styles.amount}
      right={
        <Text numberOfLines={1} style={[styles.age, grey]}>
          {time(Number(sale.date)).fromNow(withoutSuffix)}
        </Text>
      }
    />
  );
});

const styles = StyleSheet.create({
  onLight: { color: Colors.grey },
  onDark: { color: Colors.nickel },
  amount: { color: Colors.eerieBlack },
  lightAmount: { color: Colors.white },
  age: {
    minWidth: '20%',
    marginLeft: MetricsSizes.tiny,
    textAlign: 'right',
    fontSize: FontSize.tiny,
  },
});
