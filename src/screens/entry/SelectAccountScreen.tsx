import { useHeaderHeight } from '@react-navigation/elements';
import { useEffect, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { somethingWentWrong } from '@/lib/errors';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { toast } from '@/services/feedback/toast';
import { loadAccountsOfDevice } from '@/store/account/accountsOfStoredKeys';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { ImportAccountScreenProps } from '@/types/routes';
import { AccountsListWithAuthButtons } from './AccountsListWithAuthButtons';

interface Props extends ImportAccountScreenProps<'SelectAccount'> {
  /**
   * The keys on the phone whose accounts are offered. Without them, the screen offers the accounts
   * that a log-in has found.
   */
  availableKeys?: string[];
}

/** Lets the user choose the account to sign in to. */
export function SelectAccountScreen({ route, availableKeys }: Props) {
  const dispatch = useDispatch();
  const translate = useTranslation();
  const paddingTop = useHeaderHeight() + MetricsSizes.medium;
  const count = useSelector((state) => allAuthsSelector(state)?.length ?? 0);
  const [isLoading, setLoading] = useState(true);
  /**
   * Whether the chain has responded. Only then does an empty list mean that the keys have no accounts.
   */
  const [hasResponse, setHasResponse] = useState(false);

  const load = useEvent(async () => {
    setLoading(true);
    try {
      if (availableKeys?.length) {
        setHasResponse(await dispatch(loadAccountsOfDevice(availableKeys)));
      }
    } catch (error) {
      toast.error(somethingWentWrong(error));
    } finally {
      setLoading(false);
    }
  });
  useEffect(() => void load(), [load]);

  return (
    <View style={styles.page}>
      <BlurredCirclesBackground horizontalFlipped />
      <ScrollView
        bounces={false}
        contentContainerStyle={[styles.content, { paddingTop }]}
        testID="SelectAccount-ScrollView"
      >
        <Text role="heading" style={styles.title}>
          {translate('titles.selectAccount')}
        </Text>
        {isLoading ? (
          <ActivityIndicator size="large" color={Colors.white} style={styles.spinner} />
        ) : (
          <>
            {!availableKeys && count > 1 && (
              <Text style={styles.description}>{translate('descriptions.multipleAccounts')}</Text>
            )}
            <AccountsListWithAuthButtons keyAccounts={route.params?.keyAccounts} />
            {availableKeys && count === 0 && (
              <>
                <Text style={styles.description}>
                  {translate(hasResponse ? 'signUp.noAccountYet' : 'typedKey.notFound')}
                </Text>
                {/* After a switch of the network, users could think that their wallet is lost. */}
                {hasResponse && (
                  <Text style={styles.description}>{translate('typedKey.otherNetwork')}</Text>
                )}
                <Button
                  title={translate('buttons.refresh')}
                  theme={EButtonTheme.lightOutline}
                  onPress={load}
                />
              </>
            )}
          </>
        )}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Colors.black },
  content: {
    flexGrow: 1,
    gap: MetricsSizes.medium,
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.subHuge,
    color: Colors.white,
  },
  description: {
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    color: Colors.philippineSilver,
  },
  spinner: { marginTop: MetricsSizes.extraHuge },
});
