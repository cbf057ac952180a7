import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/Icons/Icon';
import { LinkIcon } from '@/components/Icons/LinkIcon';
import { ShareIcon } from '@/components/Icons/ShareIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useCopyString } from '@/hooks/useCopyString';
import { useShare } from '@/hooks/useShare';
import { getErrorMessage } from '@/lib/errors';
import { compose } from '@/platform/links/compose';
import { toast } from '@/services/feedback/toast';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

const BUBBLE =
  'M12 4c5 0 9 3.2 9 7.2s-4 7.2-9 7.2c-.9 0-1.7-.1-2.5-.3L5.5 20l.9-3.2C4.3 15.5 3 13.5 3 11.2C3 7.2 7 4 12 4Z';
const ENVELOPE =
  'M5.5 5.5h13A2.5 2.5 0 0 1 21 8v8a2.5 2.5 0 0 1-2.5 2.5h-13A2.5 2.5 0 0 1 3 16V8a2.5 2.5 0 0 1 2.5-2.5ZM4 7.5l8 6l8-6';
const whiteIcon = { size: 32, color: Colors.white };

const showFailure = (error: unknown) => toast.error(getErrorMessage(error));

/** The buttons that share the invitation without choosing a contact. */
export function ShareButtons({ invitation }: { invitation: string }) {
  const translate = useTranslation();
  const { copyString } = useCopyString();
  const { share } = useShare();
  return (
    <View style={styles.row}>
      <ShareButton
        title={translate('titles.message')}
        icon={<Icon {...whiteIcon} solid={BUBBLE} />}
        color="#34C759"
        onPress={() => compose.textMessage('', invitation).catch(showFailure)}
      />
      <ShareButton
        title={translate('titles.copyLink')}
        icon={<LinkIcon {...whiteIcon} />}
        onPress={() => copyString(invitation)}
      />
      <ShareButton
        title={translate('titles.email')}
        icon={<Icon {...whiteIcon} lines={ENVELOPE} />}
        color="#1A8CFF"
        onPress={() => compose.email(invitation).catch(showFailure)}
      />
      <ShareButton
        title={`${translate('titles.more')}...`}
        icon={<ShareIcon {...whiteIcon} />}
        onPress={() => share({ message: invitation })}
      />
    </View>
  );
}

interface ShareButtonProps {
  title: string;
  icon: ReactElement;
  color?: string;
  onPress(): void;
}

const ShareButton = ({ title, icon, color = Colors.black, onPress }: ShareButtonProps) => (
  <PressArea onPress={onPress} style={styles.button}>
    <View style={[styles.square, { backgroundColor: color }]}>{icon}</View>
    <Text style={styles.title}>{title}</Text>
  </PressArea>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginBottom: MetricsSizes.regular },
  button: { flex: 1, alignItems: 'center', gap: 8, borderRadius: 14 },
  square: { padding: 12, borderRadius: 14 },
  title: { fontSize: FontSize.tiny, lineHeight: LineHeight.regular, textAlign: 'center' },
});
