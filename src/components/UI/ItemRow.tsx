import { isValidElement, memo, type ReactNode } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextProps,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { ItemRowIcon, type ItemRowIconProps } from './ItemRowIcon';
import { PressArea } from './PressArea';
import { Text } from './Text';

export { EItemRowTypes } from './ItemRowIcon';

/** Which text keeps its width if a line is too short. The other one gets the remaining width. */
export const EItemRowPriority = { left: 'left', right: 'right', equal: 'equal' } as const;
export type EItemRowPriority = (typeof EItemRowPriority)[keyof typeof EItemRowPriority];

type TextName = 'leftTitle' | 'rightTitle' | 'leftSubtitle' | 'rightSubtitle';

interface Props extends ItemRowIconProps {
  title?: ReactNode;
  rightTitle?: ReactNode;
  subtitle?: ReactNode;
  rightSubtitle?: ReactNode;
  titlePriority?: EItemRowPriority;
  subtitlePriority?: EItemRowPriority;
  leftTitleMultiline?: boolean;
  rightTitleMultiline?: boolean;
  leftSubtitleMultiline?: boolean;
  rightSubtitleMultiline?: boolean;
  /** An icon between the titles. */
  titleIcon?: ReactNode;
  /** An icon before the subtitles. */
  subtitleIcon?: ReactNode;
  /** An element at the end of the row. */
  right?: ReactNode;
  /** A row without a handler cannot be pressed. */
  onPressHandler?: () => void;
  /** Makes the row a checkbox for screen readers. The visible mark must be passed as `right`. */
  isChecked?: boolean;
  /** Keeps the row from being dimmed while it is pressed. */
  useTouchableWithoutFeedback?: boolean;
  /** Shows the subtitles below each other. */
  useBottomRowAsColumn?: boolean;
  /** Whether there is a gap between the two lines. */
  topRowMargin?: boolean;
  testID?: string;
  /** Props of single texts, which override those of the row. */
  textProps?: Partial<Record<TextName, TextProps>>;

  // These five style nested views, from the whole row to the line with the titles.
  containerStyle?: StyleProp<ViewStyle>;
  wrapperStyles?: StyleProp<ViewStyle>;
  innerStyles?: StyleProp<ViewStyle>;
  mainInfoWrapper?: StyleProp<ViewStyle>;
  topRowContainerStyles?: StyleProp<ViewStyle>;
  // These three style the left title. Each overrides those above it.
  titleStyle?: StyleProp<TextStyle>;
  leftTitleStyle?: StyleProp<TextStyle>;
  titleWrapperStyles?: StyleProp<TextStyle>;
  rightTitleStyles?: StyleProp<TextStyle>;
  leftSubtitleStyles?: StyleProp<TextStyle>;
  rightSubtitleStyles?: StyleProp<TextStyle>;
  /** The style of both texts on the right. */
  rightWrapperStyles?: StyleProp<TextStyle>;
}

/** A row of a list: an icon, two lines with a text at each end, and an element after them. */
export const ItemRow = memo(function ItemRow(row: Props) {
  const { title, rightTitle, subtitle, rightSubtitle, titlePriority, subtitlePriority } = row;
  const { subtitleIcon, right, onPressHandler, useBottomRowAsColumn, topRowMargin = true } = row;
  const defaultTestID = `RowItem-Wrapper-${isValidElement(title) ? '' : (title ?? '')}`;

  const texts: Record<TextName, RowText> = {
    leftTitle: {
      text: title,
      isMultiline: row.leftTitleMultiline,
      hasPriority: titlePriority === EItemRowPriority.left,
      style: [styles.title, row.titleStyle, row.leftTitleStyle, row.titleWrapperStyles],
    },
    rightTitle: {
      text: rightTitle,
      isMultiline: row.rightTitleMultiline,
      hasPriority: titlePriority === EItemRowPriority.right,
      style: [styles.title, styles.right, row.rightTitleStyles, row.rightWrapperStyles],
    },
    leftSubtitle: {
      text: subtitle,
      isMultiline: row.leftSubtitleMultiline,
      hasPriority: subtitlePriority === EItemRowPriority.left,
      style: [styles.subtitle, row.leftSubtitleStyles],
    },
    rightSubtitle: {
      text: rightSubtitle,
      isMultiline: row.rightSubtitleMultiline,
      hasPriority: subtitlePriority === EItemRowPriority.right,
      style: [styles.subtitle, styles.right, row.rightSubtitleStyles, row.rightWrapperStyles],
    },
  };

  function renderText(textName: TextName, hasOwnLine = false) {
    const { text, isMultiline, hasPriority, style } = texts[textName];
    if (!text) return null;
    const { style: ownStyle, ...others } = row.textProps?.[textName] ?? {};
    const widthStyle = hasPriority ? styles.keepsWidth : styles.sharesWidth;
    return (
      <Text
        testID={`RowItem-${textName}`}
        numberOfLines={isMultiline ? undefined : 1}
        ellipsizeMode="tail"
        textBreakStrategy="simple"
        {...others}
        style={[style, !hasOwnLine && widthStyle, ownStyle]}
      >
        {text}
      </Text>
    );
  }

  // A row without a handler is a plain view. A disabled button would also disable the buttons inside it for
  // screen readers.
  const Wrapper = onPressHandler ? PressArea : View;
  const pressProps = onPressHandler && {
    onPress: () => onPressHandler(),
    dimsOnPress: !row.useTouchableWithoutFeedback,
  };

  return (
    <Wrapper
      style={[styles.container, row.containerStyle]}
      testID={row.testID ? `RowItem-Wrapper-${row.testID}` : defaultTestID}
      {...pressProps}
      {...(row.isChecked !== undefined && { role: 'checkbox', 'aria-checked': row.isChecked })}
    >
      <View style={[styles.wrapper, row.wrapperStyles]}>
        <View style={[styles.inner, row.innerStyles]}>
          <View style={[styles.main, row.mainInfoWrapper]}>
            <ItemRowIcon
              type={row.type}
              iconSource={row.iconSource}
              videoSource={row.videoSource}
              fallbackSource={row.fallbackSource}
              emptyImgSource={row.emptyImgSource}
              wrapperIconStyles={row.wrapperIconStyles}
              iconStyle={row.iconStyle}
            />
            <View style={styles.texts}>
              {Boolean(title || rightTitle) && (
                <View
                  style={[
                    styles.titles,
                    !title && styles.toRight,
                    topRowMargin && Boolean(subtitle || rightSubtitle) && styles.gap,
                    row.topRowContainerStyles,
                  ]}
                >
                  {renderText('leftTitle')}
                  {row.titleIcon}
                  {renderText('rightTitle')}
                </View>
              )}
              <View
                style={[
                  !useBottomRowAsColumn && [styles.subtitles, !subtitle && styles.toRight],
                  Boolean(subtitleIcon) && !useBottomRowAsColumn && styles.centred,
                ]}
              >
                {!useBottomRowAsColumn && subtitleIcon}
                {renderText('leftSubtitle', useBottomRowAsColumn)}
                {renderText('rightSubtitle', useBottomRowAsColumn)}
              </View>
            </View>
            {isValidElement(right) && right}
          </View>
        </View>
      </View>
    </Wrapper>
  );
});

interface RowText {
  text: ReactNode;
  isMultiline: boolean | undefined;
  hasPriority: boolean;
  style: StyleProp<TextStyle>;
}

const styles = StyleSheet.create({
  container: { outlineOffset: -2 },
  wrapper: {
    zIndex: -1, // The focus ring must stay visible.
    marginHorizontal: MetricsSizes.large,
    backgroundColor: Colors.white,
  },
  inner: {
    flexDirection: 'row',
    paddingVertical: MetricsSizes.regular,
    borderBottomWidth: 1,
    borderBottomColor: Colors.whisper,
  },
  main: { flex: 1, flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start' },
  texts: { flex: 1 },
  titles: { flexDirection: 'row', alignItems: 'center' },
  gap: { marginBottom: MetricsSizes.tiny },
  subtitles: { flexDirection: 'row', justifyContent: 'space-between' },
  toRight: { justifyContent: 'flex-end' },
  centred: { alignItems: 'center' },
  title: {
    minWidth: '10%',
    fontSize: FontSize.regular,
    lineHeight: LineHeight.medium,
    color: Colors.eerieBlack,
  },
  subtitle: {
    minWidth: '10%',
    fontSize: FontSize.small,
    lineHeight: LineHeight.normal,
    color: Colors.trolleyGrey,
  },
  right: { marginLeft: MetricsSizes.small, textAlign: 'right' },
  keepsWidth: { flexShrink: 1 },
  sharesWidth: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
});
