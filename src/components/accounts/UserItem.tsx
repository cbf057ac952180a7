/*
 * Renders one selectable account with its avatar, up to two lines of text and an icon for its
 * state. The row finds out from the store whether it is the current account, while the pending
 * status comes from the parent and locks the row. A press hands the parent both the account and
 * the setter of this row's spinner, so the parent decides when loading starts and ends.
 */
import { memo, useState } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { CheckIcon } from '@/components/Icons/CheckIcon';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { MiddleEllipsisText } from '@/components/UI/MiddleEllipsisText';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import type { SetRowLoading } from '@/hooks/useAuths';
import { isRequestPending } from '@/lib/loadStatus';
import { formatNVXAccount, shortenAddress } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { walletAddressOf } from '@/services/accounts/walletAddress';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';
import { Colors, MetricsSizes } from '@/theme/theme';
import type { AuthRecord } from '@/types/accounts';
import type { ERequestStatusType } from '@/types/enums';
import { choiceStyles } from './choiceStyles';

interface Props {
  user: AuthRecord;
  /** Whether the list contains another wallet whose account has the same name. */
  hasNamesake?: boolean;
  /** The status of opening an account. While it is pending, no account can be chosen. */
  requestStatus?: ERequestStatusType;
  /**
   * The second argument sets the loading state of the pressed row only. Since the account is
   * passed too, one function can serve a whole list, which lets the memoised rows keep equal
   * props.
   */
  onSubmitHandler: (user: AuthRecord, setRowLoading: SetRowLoading) => void;
  style?: StyleProp<ViewStyle>;
}

/** Returns the lines of the row. Only an address can tell accounts with the same name apart. */
function rowTexts(user: AuthRecord, hasNamesake?: boolean): { title?: string; subtitle: string } {
  // Either field may be missing. The subtitle prefers the actor and falls back to the name, and a
  // Norvix wallet uses these two texts without an address.
  const { actor, name } = user;
  const subtitle = formatNVXAccount(actor || name);
  if (appService.wallet.isNorvixWallet) return { title: name, subtitle };
  const address = shortenAddress(walletAddressOf(user));
  // With both a name and an actor, the name is the title, and a namesake adds the short address
  // after the subtitle. If either is missing, the address becomes the title and is not repeated
  // below, even if there is a namesake.
  const hasAddressAsTitle = !name || !actor;
  return {
    title: hasAddressAsTitle ? address : name,
    subtitle: hasNamesake && !hasAddressAsTitle ? `${subtitle} ${address}` : subtitle,
  };
}

/** An account in a list from which the user chooses. */
export const UserItem = memo(function UserItem({
  user,
  hasNamesake,
  requestStatus,
  onSubmitHandler,
  style,
}: Props) {
  // Kept separately from the pending status, which may lock many rows at once while the spinner
  // belongs to the one that was pressed.
  const [isLoading, setLoading] = useState(false);
  // Selects a boolean instead of the current record, so a change of account matters only to rows
  // whose answer changes. Without a current account, no row is marked.
  const isCurrent = useSelector((state) => {
    const current = currentAuthSelector(state);
    return current !== undefined && appService.authUtils.isSameWallet(user, current);
  });
  const isLocked = isRequestPending(requestStatus);
  const { title, subtitle } = rowTexts(user, hasNamesake);
  const icon = isCurrent ? (
    <CheckIcon color={Colors.white} />
  ) : (
    <SmallArrowRightIcon color={Colors.nickel} />
  );
  // The spinner replaces the icon and stands outside the dimmed views, so it keeps full opacity
  // while the rest of the locked row fades.
  return (
    <PressArea
      onPress={() => onSubmitHandler(user, setLoading)}
      disabled={isLocked}
      style={[choiceStyles.row, styles.row, isCurrent && choiceStyles.current, style]}
      testID="UserItem-Touchable"
      aria-current={isCurrent}
    >
      <View style={[styles.account, isLocked && choiceStyles.dimmed]}>
        <ImageWithPreloader
          source={getAvatarSource(user.avatar)}
          imageStyle={styles.avatar}
          wrapperStyle={styles.avatar}
        />
        <View style={choiceStyles.texts}>
          {title ? (
            <MiddleEllipsisText style={choiceStyles.title}>{title}</MiddleEllipsisText>
          ) : null}
          {subtitle !== '' && (
            <Text style={choiceStyles.subtitle} numberOfLines={1}>
              {subtitle}
            </Text>
          )}
        </View>
      </View>
      {isLoading ? (
        <ActivityIndicator size="small" color={Colors.white} testID="UserItem-Loader" />
      ) : (
        <View style={isLocked && choiceStyles.dimmed}>{icon}</View>
      )}
    </PressArea>
  );
});

/**
 * The radius is half of this, 20, which makes the avatar round.
 */
const AVATAR_SIZE = 40;

const styles = StyleSheet.create({
  row: { gap: MetricsSizes.small },
  account: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.regular },
  avatar: { width: AVATAR_SIZE, height: AVATAR_SIZE, borderRadius: AVATAR_SIZE / 2 },
});
