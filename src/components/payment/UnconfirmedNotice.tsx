import { StyleSheet } from 'react-native';
import { NotificationBanner } from '@/components/UI/NotificationBanner';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** The notice above the button that pays, while the outcome of the last payment is unknown. */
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
