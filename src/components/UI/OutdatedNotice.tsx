/*
 * Floats a notice over the bottom of a screen and lets the user load its data again. The parent
 * decides through `isOutdated` when the notice appears. The parent's `reload` goes through
 * `useRefreshByUserWithAbort`, which returns the button's handler and a flag for a refresh in
 * progress. That flag keeps the notice mounted, blocks further presses and dims the button's text.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { FadeInDown, FadeOutDown } from 'react-native-reanimated';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useRefreshByUserWithAbort } from '@/hooks/useRefreshByUserWithAbort';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

interface Props {
  isOutdated: boolean;
  reload: () => Promise<unknown>;
  /** The default is that of a network error. */
  text?: string;
  testID: string;
}

/** Shows a warning with a Refresh button while the data of the screen is outdated or incomplete. */
export function OutdatedNotice({ isOutdated, reload, text, testID }: Props) {
  const translate = useTranslation();
  const { isRefetchingByUser, refetchByUser } = useRefreshByUserWithAbort(reload);
  // Both flags count: `isOutdated` may turn false while the user's refresh still runs, and the
  // notice must not vanish under the finger before that refresh ends.
  if (!isOutdated && !isRefetchingByUser) return null;
  return (
    <View style={styles.position}>
      <Animated.View
        entering={FadeInDown.duration(200)}
        exiting={FadeOutDown.duration(200)}
        style={styles.notice}
        role="status"
        testID={testID}
      >
        <WarningIcon size={20} color={Colors.koromiko} />
        <Text style={styles.text}>{text ?? translate('errors.rpcError')}</Text>
        <PressArea
          onPress={refetchByUser}
          disabled={isRefetchingByUser}
          hitSlop={MetricsSizes.small}
        >
          <Text style={[styles.action, isRefetchingByUser && styles.busy]}>
            {translate('buttons.refresh')}
          </Text>
        </PressArea>
      </Animated.View>
    </View>
  );
}

/**
 * The absolute position takes the notice out of the layout, so the content beneath does not move
 * when it appears. With `box-none` the positioning view takes no touches itself, but the button
 * inside it does.
 */
const styles = StyleSheet.create({
  position: {
    position: 'absolute',
    bottom: MetricsSizes.regular,
    left: MetricsSizes.regular,
    right: MetricsSizes.regular,
    pointerEvents: 'box-none',
  },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.small,
    paddingVertical: MetricsSizes.small,
    paddingHorizontal: MetricsSizes.regular,
    borderRadius: 12,
    backgroundColor: Colors.eerieBlack,
  },
  text: {
    flex: 1,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.regular,
    color: Colors.white,
  },
  action: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.small,
    color: Colors.white,
  },
  busy: { opacity: 0.5 },
});
