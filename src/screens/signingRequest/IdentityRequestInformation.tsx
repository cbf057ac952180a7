import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LockIcon } from '@/components/Icons/LockIcon';
import { UserIcon } from '@/components/Icons/UserIcon';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

const TEST_ID = 'IdentityRequestInformation';
const OTHER_PERMISSIONS = 'signingRequest.otherPermissions';

/** Lists what a site may do once it knows the account. */
export function IdentityRequestInformation() {
  const translate = useTranslation();
  return (
    <View style={styles.list}>
      <Permission
        icon={<UserIcon size={20} color={Colors.white} />}
        title={translate('signingRequest.accessAccountInfo.title')}
        lines={[translate('signingRequest.accessAccountInfo.subtitle')]}
      />
      <Permission
        icon={<LockIcon size={20} color={Colors.white} />}
        title={translate(`${OTHER_PERMISSIONS}.title`)}
        lines={[
          translate(`${OTHER_PERMISSIONS}.permissions.subtitle`),
          `· ${translate(`${OTHER_PERMISSIONS}.permissions.makeTransactionRequest`)}`,
          `· ${translate(`${OTHER_PERMISSIONS}.permissions.viewPublicHistory`)}`,
        ]}
      />
    </View>
  );
}

function Permission({ icon, title, lines }: { icon: ReactNode; title: string; lines: string[] }) {
  return (
    <View style={styles.item} testID={`${TEST_ID}_wrapper`}>
      <View style={styles.icon} testID={`${TEST_ID}_icon`}>
        {icon}
      </View>
      <View style={styles.texts} testID={`${TEST_ID}_infoTextWrapper`}>
        <Text style={styles.title} testID={`${TEST_ID}_title`}>
          {title}
        </Text>
        <Text style={styles.subtitle} testID={`${TEST_ID}_subtitle`}>
          {lines.join('\n')}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: MetricsSizes.large, padding: MetricsSizes.medium },
  item: { flexDirection: 'row', gap: MetricsSizes.regular },
  icon: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    backgroundColor: Colors.black,
  },
  texts: { flex: 1, gap: MetricsSizes.tiny },
  title: { fontFamily: FontFamily.inter.semiBold, fontSize: FontSize.regular },
  subtitle: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.trolleyGrey },
});
