import { StyleSheet, View } from 'react-native';
import { CopyIcon } from '@/components/Icons/CopyIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Text } from '@/components/UI/Text';
import { TabScrollView } from '@/components/UI/tabs/TabLists';
import { useCopyString } from '@/hooks/useCopyString';
import { creatorText, MAX_PARAGRAPH_LENGTH } from '@/lib/creatorText';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useSelector } from '@/store/hooks';
import { nftActiveAssetSelector } from '@/store/selectors/nft';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { type AssetAttribute, getNonMediaAssetAttributes } from './attributes';

/** Shows the attributes of the active asset. */
export function AssetInfo() {
  const translate = useTranslation();
  const { data } = useSelector(nftActiveAssetSelector);
  const { shortAttributes, longAttributes } = getNonMediaAssetAttributes(data);
  return (
    <TabScrollView showsVerticalScrollIndicator={false} bounces={false}>
      <View style={styles.block}>
        <Text role="heading" style={styles.title}>
          {translate('titles.attributes')}
        </Text>
        <View style={styles.attributes}>
          <ShortAttributes attributes={shortAttributes} />
          <LongAttributes attributes={longAttributes} />
        </View>
      </View>
    </TabScrollView>
  );
}

interface Props {
  attributes: readonly AssetAttribute[];
}

const Key = ({ text }: { text: string }) => (
  <Text numberOfLines={1} style={styles.key}>
    {creatorText(text)}
  </Text>
);

const ShortAttributes = ({ attributes }: Props) =>
  attributes.map(({ key, value }) => (
    <View key={key} style={styles.box}>
      <Key text={key} />
      <Text style={[styles.value, styles.short]}>{creatorText(String(value))}</Text>
    </View>
  ));

function LongAttributes({ attributes }: Props) {
  const translate = useTranslation();
  const { copyString } = useCopyString();
  return attributes.map(({ key, value }) => (
    <View key={key} style={[styles.box, styles.wide]}>
      <Key text={key} />
      <View style={styles.row}>
        <Text style={[styles.value, styles.long]}>
          {creatorText(String(value), MAX_PARAGRAPH_LENGTH)}
        </Text>
        <ButtonIcon
          icon={<CopyIcon size={17} />}
          onPress={() => copyString(String(value))}
          accessibilityLabel={`${translate('buttons.copy')} ${creatorText(key)}`}
        />
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  block: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.medium,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
    paddingHorizontal: MetricsSizes.large,
  },
  title: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.regular, color: Colors.white },
  attributes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  box: {
    maxWidth: '100%',
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: Colors.white,
  },
  wide: { width: '100%' },
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: MetricsSizes.regular },
  key: { fontSize: FontSize.tiny, lineHeight: LineHeight.normal, color: Colors.grey },
  value: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.eerieBlack },
  short: { fontFamily: FontFamily.inter.medium },
  long: { flex: 1, minWidth: 0 },
});
