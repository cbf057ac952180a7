/*
 * Fills the space of an empty list with a title near the top and, where the platform allows it, a
 * subtitle and a button at the bottom. The platform is checked here, so callers can pass the same
 * props everywhere.
 */
import { memo } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { ExternalLinkIcon } from '@/components/Icons/ExternalLinkIcon';
import { target } from '@/platform/target';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { Text } from './Text';

interface Props {
  title: string;
  /** iPhones show neither the subtitle nor the button. */
  subtitle?: string;
  /** The button opens a page outside the app. */
  button?: { title: string; onPress: () => void };
  /**
   * The component receives these two as the rest object `style`. They are applied after its own
   * styles and so override them.
   */
  wrapperStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
}

/** The content of a list without entries. */
export const EmptyList = memo(function EmptyList({ title, subtitle, button, ...style }: Props) {
  return (
    <View style={[styles.wrapper, style.wrapperStyle]}>
      <Text style={[styles.title, style.titleStyle]} testID="EmptyList-Title">
        {title}
      </Text>
      {target !== 'ios' && (
        <>
          <Text style={styles.subtitle} testID="EmptyList-Description">
            {subtitle}
          </Text>
          {button && (
            <PressArea onPress={button.onPress} style={styles.button} testID="EmptyList-Button">
              <Text style={styles.buttonTitle} testID="EmptyList-Button-Title">
                {button.title}
              </Text>
              <ExternalLinkIcon style={styles.icon} />
            </PressArea>
          )}
        </>
      )}
    </View>
  );
});

/**
 * The full height of the wrapper only has an effect if the parent has a height. It leaves free
 * space below the texts, which the automatic top margin of `button` takes up, so the button moves
 * to the bottom. The icon is positioned absolutely and takes no width from the title. Its `bottom`
 * equals the padding of the button, so its lower edge is level with that of the title.
 */
const styles = StyleSheet.create({
  wrapper: {
    height: '100%',
    alignItems: 'center',
    paddingTop: 2 * MetricsSizes.extraHuge,
    marginHorizontal: MetricsSizes.large,
  },
  title: {
    marginTop: MetricsSizes.extraHuge,
    textAlign: 'center',
    fontSize: FontSize.medium,
    color: Colors.eerieBlack,
  },
  subtitle: {
    marginTop: MetricsSizes.small,
    textAlign: 'center',
    lineHeight: LineHeight.large,
    fontSize: FontSize.small,
    color: Colors.trolleyGrey,
  },
  button: {
    width: '100%',
    alignItems: 'center',
    marginTop: 'auto',
    padding: MetricsSizes.regular,
    borderWidth: 1,
    borderColor: Colors.black,
    borderRadius: 10,
  },
  buttonTitle: {
    // Equal margins keep the title centred beside the icon.
    marginHorizontal: MetricsSizes.extraHuge + MetricsSizes.small,
    textAlign: 'center',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    color: Colors.black,
  },
  icon: { position: 'absolute', right: MetricsSizes.extraHuge, bottom: MetricsSizes.regular },
});
