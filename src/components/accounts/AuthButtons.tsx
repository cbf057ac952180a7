/*
 * Shows a row of buttons whose titles share one font size, chosen so that they fit side by side.
 * An effect measures the titles at falling sizes and stores the first size that fits, so the first
 * render uses the largest size until the measurement resolves. While the request is pending, the
 * buttons are disabled and dimmed together.
 */
import { type ReactElement, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { isRequestPending } from '@/lib/loadStatus';
import { W_WIDTH } from '@/platform/layout/constants';
import { getTextWidth } from '@/platform/layout/textWidth';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import type { ERequestStatusType } from '@/types/enums';

export interface AuthButton {
  key: string;
  icon: ReactElement;
  title: string;
  onPress: () => void;
}

interface Props {
  buttonsList: AuthButton[];
  requestStatus?: ERequestStatusType;
}

const { regular, medium, tiny } = MetricsSizes;
const MIN_FONT_SIZE = 7;
/** The width of a button without its title. */
const BUTTON_FRAME_WIDTH = 3 * regular;

/** Returns the largest font size at which all titles fit in one row. */
async function findFontSize(titles: string[]): Promise<number> {
  // The frame width is taken off once per title, so more buttons leave less room for text.
  const availableWidth = Math.floor(W_WIDTH - 2 * medium - BUTTON_FRAME_WIDTH * titles.length);
  // Sizes go down in steps of 1 and end above 7, the fallback that is returned without being
  // measured.
  for (let size: number = FontSize.small; size > MIN_FONT_SIZE; size -= 1) {
    const widths = await Promise.all(titles.map((title) => getTextWidth(title, size)));
    if (widths.reduce((sum, { width }) => sum + width, 0) < availableWidth) return size;
  }
  return MIN_FONT_SIZE;
}

/** The buttons above the list of accounts, such as import and create. */
export function AuthButtons({ buttonsList, requestStatus }: Props) {
  const [fontSize, setFontSize] = useState<number>(FontSize.small);
  // A joined string compares by value, so an equal list in a new array does not start the
  // measurement again. The effect splits it back at the line breaks.
  const titles = buttonsList.map(({ title }) => title).join('\n');
  useEffect(() => {
    // The cleanup clears this flag, so a slow measurement of earlier titles cannot overwrite the
    // size for newer ones.
    let isCurrent = true;
    findFontSize(titles.split('\n')).then((size) => isCurrent && setFontSize(size));
    return () => {
      isCurrent = false;
    };
  }, [titles]);

  const isLocked = isRequestPending(requestStatus);
  return (
    <View style={styles.row}>
      {buttonsList.map(({ key, icon, title, onPress }) => (
        <PressArea
          key={key}
          onPress={onPress}
          disabled={isLocked}
          style={[styles.button, isLocked && styles.dimmed]}
          testID={`AuthButtons-${key}`}
        >
          {icon}
          <Text numberOfLines={1} style={[styles.title, { fontSize }]}>
            {title}
          </Text>
        </PressArea>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: tiny + 2 },
  button: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: 44,
    // This is only the minimum, since the buttons share the remaining width of the row.
    paddingHorizontal: tiny,
    borderRadius: 22,
    backgroundColor: Colors.darkCharcoalGray,
  },
  dimmed: { opacity: 0.3 },
  title: {
    marginLeft: MetricsSizes.small,
    fontFamily: FontFamily.inter.medium,
    color: Colors.white,
  },
});
