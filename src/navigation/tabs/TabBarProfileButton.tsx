import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { haptics } from '@/platform/device/haptics';
import { target } from '@/platform/target';
import { shortenAddress } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { isValidCAddress } from '@/services/keys/keyFormats';
import { getWalletAddress } from '@/store/account/walletSessions';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors, FontSize, LineHeight } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

const AVATAR_SIZE = 38;
const LONG_PRESS_MS = 350;

/** The button in the middle of the tab bar that opens the account switcher. */
export function TabBarProfileButton({ openSwitcher }: { openSwitcher: () => void }) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const auth = useSelector(currentAuthSelector);
  const source = useMemo(() => getAvatarSource(auth?.avatar), [auth?.avatar]);
  const address = dispatch(getWalletAddress());
  const shownAddress = isValidCAddress(address) ? shortenAddress(address) : address;
  const activate = useEvent(() => {
    haptics.mediumImpact();
    openSwitcher();
  });

  const content = (
    <>
      <ImageWithPreloader source={source} wrapperStyle={styles.avatar} imageStyle={styles.avatar} />
      <Text
        style={styles.address}
        numberOfLines={1}
        ellipsizeMode="middle"
        maxFontSizeMultiplier={1.3}
      >
        {shownAddress}
      </Text>
    </>
  );
  const wrapper = {
    style: styles.wrapper,
    testID: 'TabBarProfileButton-Wrapper',
    'aria-label': `${translate('buttons.switchAccount')}, ${shownAddress}`,
  };
  if (target === 'web') {
    return (
      <PressArea {...wrapper} onPress={activate}>
        {content}
      </PressArea>
    );
  }
  return (
    <GestureArea onStart={activate}>
      <View {...wrapper} role="button" accessible onAccessibilityTap={activate}>
        {content}
      </View>
    </GestureArea>
  );
}

/** Reacts to a tap, a long press or a drag, whichever is recognised first. */
function GestureArea({ onStart, children }: { onStart: () => void; children: React.ReactElement }) {
  const gesture = useMemo(() => {
    const start = () => {
      'worklet';
      scheduleOnRN(onStart);
    };
    return Gesture.Race(
      Gesture.Pan().onStart(start),
      Gesture.LongPress().minDuration(LONG_PRESS_MS).onStart(start),
      Gesture.Tap().onStart(start),
    );
  }, [onStart]);
  return <GestureDetector gesture={gesture}>{children}</GestureDetector>;
}

const styles = StyleSheet.create({
  // The button is a little taller than the bar and extends into the space below it.
  wrapper: {
    flex: 1,
    alignItems: 'center',
    paddingTop: 4,
    minHeight: 4 + AVATAR_SIZE + 2 + LineHeight.tiny,
  },
  avatar: { width: AVATAR_SIZE, height: AVATAR_SIZE, borderRadius: AVATAR_SIZE / 2 },
  address: {
    flexShrink: 0,
    marginTop: 2,
    fontSize: FontSize.extraTiny,
    lineHeight: LineHeight.tiny,
    color: Colors.black,
  },
});
