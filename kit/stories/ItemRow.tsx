/*
 * Shows list rows in many combinations of texts, icons, priorities and types. Tokens has rows with
 * amounts, LongTexts strains the layout with texts that are too long or left out, and Kinds covers
 * the other row types and elements used in place of strings. The data is fixed and the press
 * handlers do nothing, so only the layout and the reaction to a press can be seen.
 */
import { StyleSheet, View } from 'react-native';
import { CrossIcon } from '@/components/Icons/CrossIcon';
import { getNetworkIconSource } from '@/components/Icons/networkIcons';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Checkbox } from '@/components/UI/Checkbox';
import { EItemRowPriority, EItemRowTypes, ItemRow } from '@/components/UI/ItemRow';
import { defaultToken, defaultUserAvatar, emptyImage, imageAt } from '@/components/UI/imageSource';
import { Text } from '@/components/UI/Text';
import { Colors } from '@/theme/theme';

/**
 * Only some rows get this handler. The others get none, so rows with and without a press action
 * can be compared.
 */
const noop = () => {};
/** A video that does not load, for which only the play symbol is shown. */
const video = { uri: 'data:video/mp4,' };
/**
 * Looked up once, when the module loads, and shared by rows in two stories.
 */
const nvx = getNetworkIconSource('norvix');
const { right, left } = EItemRowPriority;

/**
 * The three rows are an ordinary token, one with texts too long on both sides, and one whose icon
 * cannot be loaded, so that the fallback is needed. In each of them both lines give priority to
 * the right side, where the amounts stand.
 */
export const Tokens = () => (
  <View style={styles.list}>
    <ItemRow
      iconSource={nvx}
      title="Norvix"
      subtitle="NVX"
      rightTitle="$1,234.50"
      rightSubtitle="98,765.4321 NVX"
      titlePriority={right}
      subtitlePriority={right}
      onPressHandler={noop}
    />
    <ItemRow
      iconSource={defaultToken}
      title="A token with a name that is too long for its row"
      subtitle="VERYLONGSYMBOL"
      rightTitle="$0.00"
      rightSubtitle="1,234,567,890.12345678 LONG"
      titlePriority={right}
      subtitlePriority={right}
      onPressHandler={noop}
    />
    <ItemRow
      iconSource={imageAt('data:image/png,broken')}
      fallbackSource={defaultToken}
      title="Tavro"
      subtitle="TAVRO"
      rightTitle="$81,223.11"
      rightSubtitle="1,111.11 TAVRO"
      titlePriority={right}
      subtitlePriority={right}
      right={<SmallArrowRightIcon />}
      onPressHandler={noop}
    />
  </View>
);

/**
 * Fifty characters, used as they are and also as the start of an even longer title.
 */
const long = 'One text that is much too long for half of the row';

/**
 * The first row sets no priority although both halves of its lower line are long, which shows the
 * default split. The second gives the left side priority in both lines. Two rows then leave out
 * either the title or the subtitle, and the last has a lower line with a text on the right only.
 */
export const LongTexts = () => (
  <View style={styles.list}>
    <ItemRow title={long} rightTitle="short" subtitle={long} rightSubtitle={long} />
    <ItemRow
      title={`${long}, and even for the whole row`}
      titlePriority={left}
      rightTitle="ten per cent"
      subtitle="left"
      subtitlePriority={left}
      rightSubtitle={long}
    />
    <ItemRow title="Only a title" />
    <ItemRow subtitle="Only a subtitle" />
    <ItemRow
      title={long}
      leftTitleMultiline
      titleIcon={<WarningIcon size={16} />}
      subtitleIcon={<WarningIcon size={14} />}
      subtitle="With icons"
    />
    <ItemRow
      title="In a column"
      subtitle="@alice"
      rightSubtitle="bob"
      useBottomRowAsColumn
      topRowMargin={false}
    />
    <ItemRow title="short" rightTitle="$0.00" rightSubtitle="1 TKN" subtitlePriority={right} />
  </View>
);

/**
 * The film passes a videoSource and no iconSource. The slot on the right takes any element, here a
 * button or a checkbox; the checkbox has no handler of its own, as the press belongs to the row.
 * The subtitle of the last row nests one Text in another to give a single word its own colour.
 */
export const Kinds = () => (
  <View style={styles.list}>
    <ItemRow
      type={EItemRowTypes.transfer}
      iconSource={nvx}
      title="Transfer"
      subtitle="@alice to @bob"
      onPressHandler={noop}
    />
    <ItemRow
      type={EItemRowTypes.nft}
      iconSource={emptyImage}
      title="Harbour #12"
      subtitle="sold for 120 NVX"
      right={<ButtonIcon icon={<CrossIcon />} accessibilityLabel="Remove" />}
    />
    <ItemRow type={EItemRowTypes.nft} videoSource={video} title="A film #3" subtitle="Video" />
    <ItemRow
      iconSource={defaultUserAvatar}
      title="alice"
      subtitle="Active"
      right={<Checkbox isChecked />}
      onPressHandler={noop}
    />
    <ItemRow
      iconSource={defaultUserAvatar}
      title="carol"
      subtitle={
        <Text>
          collection <Text style={styles.dark}>pets</Text>
        </Text>
      }
      onPressHandler={noop}
    />
  </View>
);

/**
 * The negative margin makes the list reach 20 past its parent on both sides, so it is 40 wider in
 * all.
 */
const styles = StyleSheet.create({
  list: { marginHorizontal: -20 },
  dark: { color: Colors.eerieBlack },
});
