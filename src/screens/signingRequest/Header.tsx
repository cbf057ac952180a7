import { StyleSheet, type TextProps, View } from 'react-native';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { getSiteImageSource } from '@/components/UI/avatarSource';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { defaultToken } from '@/components/UI/imageSource';
import { Text } from '@/components/UI/Text';
import { visibleText } from '@/lib/visibleText';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { type Requester, warningLooks } from './requestKind';

const IMAGE_SIZE = 80;

/** The subtitle has room for the longest host name, because only its end tells who owns it. */
const MAX_HOST_LINES = 12;

/**
 * Shows who sends the request. Long names are cut, so that they leave room for the request itself.
 */
export function Header({ title, subtitle, description, ...image }: Requester) {
  return (
    <View style={styles.header} testID="headerContainer">
      <RequesterImage {...image} />
      <Line text={title} role="heading" style={styles.title} testID="HeaderTitle" />
      <Line
        text={subtitle}
        numberOfLines={MAX_HOST_LINES}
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
    const { textColor, bgColor: backgroundColor } = warningLooks[badge];
    return (
      <View
        style={[styles.circle, styles.warning, { backgroundColor }]}
        testID="headerWarningImage"
      >
        <WarningIcon size={45} color={textColor} />
      </View>
    );
  }
  return (
    <View>
      <ImageWithPreloader
        source={avatar ? getSiteImageSource(avatar) : defaultToken}
        fallbackSource={defaultToken}
        imageStyle={styles.circle}
        testID="headerImage"
      />
      {isUnproven && (
        <View style={[styles.warning, styles.unprovenMark]} testID="headerUnprovenMark">
          <WarningIcon size={20} color={Colors.white} />
        </View>
      )}
    </View>
  );
}

const centredLine = { alignSelf: 'stretch', textAlign: 'center' } as const;

const styles = StyleSheet.create({
  header: {
    alignItems: 'center',
    paddingHorizontal: MetricsSizes.large,
    paddingBottom: MetricsSizes.small,
  },
  circle: { width: IMAGE_SIZE, height: IMAGE_SIZE, borderRadius: IMAGE_SIZE / 2 },
  warning: { alignItems: 'center', justifyContent: 'center' },
  unprovenMark: {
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
    ...centredLine,
    marginTop: MetricsSizes.small,
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.large,
    lineHeight: LineHeight.large,
  },
  subtitle: {
    ...centredLine,
    marginTop: MetricsSizes.tiny,
    fontSize: FontSize.regular,
    color: Colors.trolleyGrey,
  },
  description: {
    ...centredLine,
    marginTop: MetricsSizes.medium,
    fontFamily: FontFamily.inter.bold,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
  },
});
