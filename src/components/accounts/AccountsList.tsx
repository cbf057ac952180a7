import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { SetRowLoading } from '@/hooks/useAuths';
import { Colors, MetricsSizes } from '@/theme/theme';
import type { AuthRecord } from '@/types/accounts';
import type { ERequestStatusType } from '@/types/enums';
import { UserItem } from './UserItem';

interface Props {
  auths: AuthRecord[];
  isLoading: boolean;
  onSelectAccount: (account: AuthRecord, setRowLoading: SetRowLoading) => void;
  requestStatus?: ERequestStatusType;
}

export const AccountsList = ({ auths, isLoading, onSelectAccount, requestStatus }: Props) => (
  <View style={styles.list} testID="AccountsListWithAuthButtons-Wrapper">
    {isLoading ? (
      <ActivityIndicator size="large" color={Colors.white} style={styles.spinner} />
    ) : (
      auths.map((auth) => (
        <UserItem
          key={`UserItem-${auth.actor}-${auth.keys?.[0]}`}
          user={auth}
          hasNamesake={auths.some(
            (other) => other !== auth && other.actor && other.actor === auth.actor,
          )}
          requestStatus={requestStatus}
          onSubmitHandler={onSelectAccount}
        />
      ))
    )}
  </View>
);

const styles = StyleSheet.create({
  list: { gap: MetricsSizes.small },
  spinner: { marginVertical: MetricsSizes.extraHuge },
});
