import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { EItemRowPriority, ItemRow } from '@/components/UI/ItemRow';
import { defaultUserAvatar } from '@/components/UI/imageSource';
import { useActiveAssetAmount } from '@/hooks/useAmountTexts';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { DETAIL_DATE, LIST_DATE, time } from '@/lib/time';
import { formatNVXAccount } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { getWalletAddress } from '@/store/account/walletSessions';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight } from '@/theme/theme';
import type { TransferRecord } from '@/types/history';
import type { TransferInfo, TransferItemProps } from './transferInfo';
import { useValueText } from './useValueText';

type Props = TransferItemProps<TransferRecord>;

/** Shows the account beside its name, because only the account is unique. */
export const NorvixTransferItem = memo(function NorvixTransferItem(props: Props) {
  const { from, to, name, avatar } = props.item;
  const isSent = useSelector((state) => currentAuthSelector(state)?.actor === from);
  const username = formatNVXAccount(isSent ? to : from);
  const title = name?.trim() || username;
  const account = { name: title, avatar, username };
  const subtitle = title === username ? undefined : username;
  return (
    <TransferItem {...props} isSent={isSent} title={title} subtitle={subtitle} account={account} />
  );
});

/**
 * Shows so much of an address that nobody can create a similar one, since users copy addresses from the history. The
 * row must not cut it, however long the amount beside it is.
 */
const recognisable = (address: string) => `${address.slice(0, 10)}...${address.slice(-8)}`;

export const EVMTransferItem = memo(function EVMTransferItem(props: Props) {
  const { from, to } = props.item;
  const dispatch = useDispatch();
  const isSent = dispatch(getWalletAddress()) === from;
  // The creation of a contract has no recipient.
  const counterparty = (isSent ? to : from) ?? '';
  return (
    <TransferItem
      {...props}
      isSent={isSent}
      title={recognisable(counterparty)}
      titlePriority={EItemRowPriority.left}
      account={{ name: counterparty }}
    />
  );
});

interface RowProps extends Props {
  isSent: boolean;
  title: string;
  /** Stands before the date. */
  subtitle?: string;
  titlePriority?: EItemRowPriority;
  account: NonNullable<TransferInfo['account']>;
}

function TransferItem(row: RowProps) {
  const { item, openTransferInfoModal, isSent, title, subtitle, account } = row;
  const { titlePriority = EItemRowPriority.right } = row;
  const { amount = '0', precision = 0, timestamp = Number.NaN, transactionId, memo } = item;
  const tokens = new NumberConverter(amount, precision).asBig;
  const amountTokens = useActiveAssetAmount(tokens, precision);
  const value = useValueText(tokens);

  const open = () =>
    openTransferInfoModal({
      transactionId,
      memo,
      account,
      amountTokens,
      date: time(timestamp).format(DETAIL_DATE),
      isTransferFromMe: isSent,
      currentCurrencyAmount: value,
    });
  return (
    <ItemRow
      iconSource={getAvatarSource(account.avatar)}
      fallbackSource={defaultUserAvatar}
      title={title}
      subtitle={[subtitle, time(timestamp).format(LIST_DATE)].filter(Boolean).join(', ') || ' '}
      rightTitle={`${isSent ? '-' : '+'}${value ?? amountTokens}`}
      rightSubtitle={value && amountTokens}
      titlePriority={titlePriority}
      subtitlePriority={EItemRowPriority.right}
      topRowMargin={false}
      textProps={unscaledTitles}
      onPressHandler={open}
      iconStyle={styles.icon}
      titleStyle={styles.title}
      rightTitleStyles={isSent ? styles.sent : styles.received}
      leftSubtitleStyles={styles.subtitle}
      rightSubtitleStyles={styles.subtitle}
      testID="TransferItem"
    />
  );
}

const unscaled = { allowFontScaling: false };
const unscaledTitles = { leftTitle: unscaled, rightTitle: unscaled };

const amount = { fontFamily: FontFamily.inter.medium, fontSize: FontSize.small };

const styles = StyleSheet.create({
  icon: { width: 32, height: 32 },
  title: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.tiny },
  received: amount,
  sent: { ...amount, color: Colors.negative },
  subtitle: { fontSize: FontSize.extraTiny, lineHeight: LineHeight.small },
});
