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

/** Which text of a crowded line keeps its width. The others share what is left. */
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
  /** Stands between the titles. */
  titleIcon?: ReactNode;
  /** Stands before the subtitles. */
  subtitleIcon?: ReactNode;
  /** An element at the row's end. */
  right?: ReactNode;
  /** Without it the row cannot be pressed. */
  onPressHandler?: () => void;
  /** Makes it a checkbox for screen readers. The mark belongs into `right`. */
  isChecked?: boolean;
  useTouchableWithoutFeedback?: boolean;
  /** The subtitles stand one below the other. */
  useBottomRowAsColumn?: boolean;
  /** Whether there may be a gap between the two lines. */
  topRowMargin?: boolean;
  testID?: string;
  /** Properties of single texts. They are stronger than the row's own. */
  textProps?: Partial<Record<TextName, TextProps>>;

  containerStyle?: StyleProp<ViewStyle>;
  wrapperStyles?: StyleProp<ViewStyle>;
  innerStyles?: StyleProp<ViewStyle>;
  mainInfoWrapper?: StyleProp<ViewStyle>;
  topRowContainerStyles?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  leftTitleStyle?: StyleProp<TextStyle>;
  titleWrapperStyles?: StyleProp<TextStyle>;
  rightTitleStyles?: StyleProp<TextStyle>;
  leftSubtitleStyles?: StyleProp<TextStyle>;
  rightSubtitleStyles?: StyleProp<TextStyle>;
  /** Of both texts on the right. */
  rightWrapperStyles?: StyleProp<TextStyle>;
}

/** The row of every list: an icon, two lines with a text at each end, and an element behind them. */
export const ItemRow = memo(function ItemRow(row: Props) {
  const { title, rightTitle, subtitle, rightSubtitle, titlePriority, subtitlePriority } = row;
  const { subtitleIcon, right, onPressHandler, useBottomRowAsColumn, topRowMargin = true } = row;
  const name = `RowItem-Wrapper-${isValidElement(title) ? '' : (title ?? '')}`;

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

  function textNamed(textName: TextName, isAlone = false) {
    const { text, isMultiline, hasPriority, style } = texts[textName];
    if (!text) return null;
    const { style: ownStyle, ...others } = row.textProps?.[textName] ?? {};
    const share = hasPriority ? styles.whole : styles.rest;
    return (
      <Text
        testID={`RowItem-${textName}`}
        numberOfLines={isMultiline ? undefined : 1}
        ellipsizeMode="tail"
        textBreakStrategy="simple"
        {...others}
        style={[style, !isAlone && share, ownStyle]}
      >
        {text}
      </Text>
    );
  }

  // As a disabled button, the row would disable the buttons inside it for screen readers.
  const Area = onPressHandler ? PressArea : View;
  const pressing = onPressHandler && {
    onPress: () => onPressHandler(),
    dims: !row.useTouchableWithoutFeedback,
  };

  return (
    <Area
      style={[styles.container, row.containerStyle]}
      testID={row.testID ? `RowItem-Wrapper-${row.testID}` : name}
      {...pressing}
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
                  {textNamed('leftTitle')}
                  {row.titleIcon}
                  {textNamed('rightTitle')}
                </View>
              )}
              <View
                style={[
                  !useBottomRowAsColumn && styles.subtitles,
                  Boolean(subtitleIcon) && !useBottomRowAsColumn && styles.centred,
                ]}
              >
                {!useBottomRowAsColumn && subtitleIcon}
                {textNamed('leftSubtitle', useBottomRowAsColumn)}
                {textNamed('rightSubtitle', useBottomRowAsColumn)}
              </View>
            </View>
            {isValidElement(right) && right}
          </View>
        </View>
      </View>
    </Area>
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
    zIndex: -1, // below the ring of the focus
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
  toRight: { justifyContent: 'flex-end' },
  gap: { marginBottom: MetricsSizes.tiny },
  subtitles: { flexDirection: 'row', justifyContent: 'space-between' },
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
  whole: { flexShrink: 1 },
  rest: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
});
