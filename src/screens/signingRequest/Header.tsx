import { StyleSheet, type TextProps, View } from 'react-native';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { defaultToken } from '@/components/UI/imageSource';
import { Text } from '@/components/UI/Text';
import { visibleText } from '@/lib/visibleText';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { type Requester, warningLooks } from './requestKind';

const SIZE = 80;

/** Room for the longest host: only its end tells whose it is. */
const HOST_LINES = 12;

/** Who asks. However long a name is, it leaves room for what is asked. */
export function Header({ title, subtitle, description, ...image }: Requester) {
  return (
    <View style={styles.header} testID="headerContainer">
      <RequesterImage {...image} />
      <Line text={title} role="heading" style={styles.title} testID="HeaderTitle" />
      <Line
        text={subtitle}
        numberOfLines={HOST_LINES}
        style={styles.subtitle}
        testID="headerSubtitle"
      />
      <Line text={description} style={styles.description} testID="headerDescription" />
    </View>
  );
}

const Line = ({ text, ...props }: TextProps & { text?: string }) =>
  text ? (
    <Text numberOfLines={3} {...props}>
      {visibleText(text.replace(/\s+/g, ' '))}
    </Text>
  ) : null;

function RequesterImage({ avatar, badge, isUnproven }: Requester) {
  if (badge) {
    return (
      <View style={[styles.circle, styles.sign]} testID="headerWarningImage">
        <WarningIcon size={45} color={warningLooks[badge].textColor} />
      </View>
    );
  }
  return (
    <View>
      <ImageWithPreloader
        source={avatar ? getAvatarSource(avatar) : defaultToken}
        fallbackSource={defaultToken}
        imageStyle={styles.circle}
        testID="headerImage"
      />
      {isUnproven && (
        <View style={[styles.sign, styles.mark]} testID="headerUnprovenMark">
          <WarningIcon size={20} color={Colors.white} />
        </View>
      )}
    </View>
  );
}

const line = { alignSelf: 'stretch', textAlign: 'center' } as const;

const styles = StyleSheet.create({
  header: {
    alignItems: 'center',
    paddingHorizontal: MetricsSizes.large,
    paddingBottom: MetricsSizes.small,
  },
  circle: { width: SIZE, height: SIZE, borderRadius: SIZE / 2 },
  sign: { alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.remy },
  mark: {
    position: 'absolute',
    right: -8,
    bottom: -4,
    width: 36,
    height: 36,
    borderRadius: 18,
    borderWidth: 3,
    borderColor: Colors.white,
    backgroundColor: Colors.carnation,
  },
  title: {
    ...line,
    marginTop: MetricsSizes.small,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.large,
    lineHeight: LineHeight.large,
  },
  subtitle: {
    ...line,
    marginTop: MetricsSizes.tiny,
    fontSize: FontSize.regular,
    color: Colors.trolleyGrey,
  },
  description: {
    ...line,
    marginTop: MetricsSizes.medium,
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
  },
});
