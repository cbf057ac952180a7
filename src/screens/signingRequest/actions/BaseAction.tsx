import type { ComponentProps } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ItemRow } from '@/components/UI/ItemRow';
import {
  signingRequestIsAvatarsLoadingSelector,
  useMainContextSelector,
} from '@/hooks/useMainContext';
import { Colors } from '@/theme/theme';

type Props = ComponentProps<typeof ItemRow> & { avatar?: string };

/**
 * The row of an action. It shows the image of the contract, unless `iconSource` is given. The list
 * of actions adds the margins and the dividing line.
 */
export function BaseAction({ avatar, ...row }: Props) {
  const isLoading = useMainContextSelector(signingRequestIsAvatarsLoadingSelector);
  return (
    <ItemRow
      iconSource={
        isLoading ? (
          <ActivityIndicator size="small" color={Colors.black} style={styles.spinner} />
        ) : (
          getAvatarSource(avatar)
        )
      }
      leftTitleMultiline
      wrapperStyles={styles.wrapper}
      innerStyles={styles.inner}
      {...row}
    />
  );
}

const styles = StyleSheet.create({
  spinner: { width: 40, height: 40, borderRadius: 20, backgroundColor: Colors.white },
  wrapper: { marginHorizontal: 0 },
  inner: { paddingVertical: 0, borderBottomWidth: 0 },
});
