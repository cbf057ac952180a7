import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { VerifiedIcon } from '@/components/Icons/VerifiedIcon';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { Text } from '@/components/UI/Text';
import { CIRCLE_IMAGE_SIZE, W_WIDTH } from '@/platform/layout/constants';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { isAccountVerified } from '@/store/account/accountInfo';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';

function useIsVerified(actor?: string): boolean {
  const dispatch = useDispatch();
  const [verifiedActor, setVerifiedActor] = useState<string>();
  useEffect(() => {
    if (!actor) return;
    dispatch(isAccountVerified(actor)).then((isVerified) => {
      if (isVerified) setVerifiedActor(actor);
    });
  }, [actor, dispatch]);
  return actor !== undefined && verifiedActor === actor;
}

/** Shows the current account above the settings. */
export function AccountHeader() {
  const { actor, name, avatar } = useSelector(currentAuthSelector) ?? {};
  const isVerified = useIsVerified(actor);
  return (
    <View style={styles.header}>
      <ImageWithPreloader key={actor} source={getAvatarSource(avatar)} imageStyle={styles.avatar} />
      {name ? (
        <View style={[styles.nameRow, !isVerified && styles.withoutBadge]}>
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.nameContent}
          >
            <Text style={styles.name} testID="Settings-Header-Name">
              {name}
            </Text>
          </ScrollView>
          <LinearGradient
            colors={[Colors.whiteWithOpacity0, Colors.white]}
            locations={[0, 0.5]} // The badge covers the other half.
            start={[0, 0]}
            end={[1, 0]}
            style={styles.fade}
          />
          {isVerified && (
            <View style={styles.badge}>
              <VerifiedIcon size={30} />
            </View>
          )}
        </View>
      ) : null}
      {actor ? (
        <Text style={styles.actor} testID="Settings-Header-Actor">
          {`@${actor}`}
        </Text>
      ) : null}
    </View>
  );
}

const FADE_WIDTH = 20;

const styles = StyleSheet.create({
  header: { alignItems: 'center', gap: MetricsSizes.tiny, marginVertical: MetricsSizes.medium },
  avatar: {
    width: CIRCLE_IMAGE_SIZE,
    height: CIRCLE_IMAGE_SIZE,
    borderRadius: CIRCLE_IMAGE_SIZE / 2,
  },
  nameRow: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: W_WIDTH - 2 * MetricsSizes.extraLarge,
    marginTop: MetricsSizes.small,
  },
  // The fade covers only this padding, unless the name is too long for its row.
  nameContent: { paddingRight: FADE_WIDTH },
  // The same padding on the left keeps the name in the middle.
  withoutBadge: { paddingLeft: FADE_WIDTH },
  fade: { width: FADE_WIDTH, marginLeft: -FADE_WIDTH, alignSelf: 'stretch', pointerEvents: 'none' },
  badge: { marginLeft: -FADE_WIDTH / 2 },
  name: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.larger,
    lineHeight: LineHeight.extraLarge,
    color: Colors.black,
  },
  actor: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
});
