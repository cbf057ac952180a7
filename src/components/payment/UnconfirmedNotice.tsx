import { StyleSheet } from 'react-native';
import { NotificationBanner } from '@/components/UI/NotificationBanner';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** A notice above a paying button while the outcome of its last press is unknown. */
export function UnconfirmedNotice() {
  const translate = useTranslation();
  return (
    <NotificationBanner
      message={`${translate('send.unconfirmed.title')}. ${translate('send.unconfirmed.text')}`}
      containerStyle={styles.notice}
    />
  );
}

const styles = StyleSheet.create({
  notice: { backgroundColor: Colors.oldLace },
});
