import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { getAvatarSource } from '@/components/UI/avatarSource';
import { ItemRow } from '@/components/UI/ItemRow';

type Props = ComponentProps<typeof ItemRow> & { avatar?: string };

/** A row with the image of its contract. Margins and the line beneath belong to the list. */
export const BaseAction = ({ avatar, ...row }: Props) => (
  <ItemRow
    iconSource={getAvatarSource(avatar)}
    leftTitleMultiline
    wrapperStyles={styles.wrapper}
    innerStyles={styles.inner}
    {...row}
  />
);

const styles = StyleSheet.create({
  wrapper: { marginHorizontal: 0 },
  inner: { paddingVertical: 0, borderBottomWidth: 0 },
});
