import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ImageWithPreloader } from '@/components/UI/ImageWithPreloader';
import { imageAt } from '@/components/UI/imageSource';
import { Text } from '@/components/UI/Text';
import type { InviteContact } from '@/platform/device/contacts';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { fullNameOf, getContactBackgroundStyle, getContactInitials } from './contacts';

interface Props {
  item: InviteContact;
  isInvited: boolean;
  onPressHandler(item: InviteContact): void;
}

export const ContactItem = memo(function ContactItem({ item, isInvited, onPressHandler }: Props) {
  const translate = useTranslation();
  const title = translate(isInvited ? 'buttons.invited' : 'buttons.invite');
  return (
    <View style={styles.row} testID={`ContactItem-${item.id}`}>
      {item.image ? (
        <ImageWithPreloader
          source={imageAt(item.image)}
          imageStyle={styles.circle}
          hasSpinner={false}
        />
      ) : (
        <View style={[styles.circle, getContactBackgroundStyle(item.id)]}>
          <Text style={styles.initials}>{getContactInitials(item)}</Text>
        </View>
      )}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {fullNameOf(item)}
        </Text>
        <Text numberOfLines={1} style={styles.number}>
          {item.number}
        </Text>
      </View>
      <Button
        title={title}
        accessibilityLabel={`${title} ${fullNameOf(item)}`}
        theme={isInvited ? EButtonTheme.darkOutline : EButtonTheme.dark}
        disabled={isInvited}
        onPress={() => onPressHandler(item)}
        style={styles.button}
        textStyle={styles.buttonTitle}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 79,
    marginHorizontal: MetricsSizes.medium,
    borderBottomWidth: 1,
    borderColor: Colors.whiteSmoke,
  },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 48,
    height: 48,
    borderRadius: 24,
  },
  initials: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    color: Colors.white,
  },
  texts: { flex: 1, gap: MetricsSizes.extraTiny },
  name: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
  },
  number: { fontSize: FontSize.small, lineHeight: LineHeight.normal, color: Colors.grey },
  button: { minWidth: 72, paddingVertical: 8, paddingHorizontal: MetricsSizes.small },
  buttonTitle: { fontSize: FontSize.small },
});
