import { FlashList } from '@shopify/flash-list';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { Text } from '@/components/UI/Text';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { BOTTOM_INSET } from '@/platform/layout/constants';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import type { Recipient } from '@/types/sendRoutes';
import { RecipientItem } from './RecipientItem';

interface Props {
  recipients: readonly Recipient[];
  isFetching: boolean;
  chain: string;
  /** Shown while the list is empty. */
  hint?: string;
  onRecipientPress: (recipient: Recipient) => void;
}

/** The list of recipients, which takes up the remaining height. */
export const RecipientsList = ({
  recipients,
  isFetching,
  chain,
  hint,
  onRecipientPress,
}: Props) => (
  <View style={styles.list}>
    {isFetching ? (
      <ActivityIndicator
        size="large"
        color={Colors.black}
        style={styles.loader}
        testID="AddRecipient-Loader"
      />
    ) : (
      <FlashList
        data={recipients}
        extraData={chain}
        keyExtractor={({ acc }, index) => `${index}-${acc}`}
        renderItem={({ item }) => (
          <RecipientItem recipient={item} chain={chain} onPress={onRecipientPress} />
        )}
        ListEmptyComponent={<Text style={styles.hint}>{hint}</Text>}
        maintainVisibleContentPosition={noScrollAnchoring}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.rows}
        testID="AddRecipient-List"
      />
    )}
  </View>
);

const styles = StyleSheet.create({
  list: { flex: 1 },
  loader: { marginTop: MetricsSizes.large },
  hint: {
    marginTop: MetricsSizes.large,
    textAlign: 'center',
    fontSize: FontSize.small,
    color: Colors.trolleyGrey,
  },
  rows: { paddingHorizontal: MetricsSizes.medium, paddingBottom: BOTTOM_INSET },
});
