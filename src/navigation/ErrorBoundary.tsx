import { NavigationContext } from '@react-navigation/native';
import { Component, type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Text } from '@/components/UI/Text';
import { getErrorMessage } from '@/lib/errors';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { translate } from '@/translations/translate';

interface Props {
  children: ReactNode;
}

/** Shows an error page in place of content that could not be rendered. */
export class ErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: unknown): void {
    debug.error('A part of the page could not be rendered', getErrorMessage(error));
  }

  override render(): ReactNode {
    if (!this.state.hasFailed) return this.props.children;
    return <ErrorPage onRetry={() => this.setState({ hasFailed: false })} />;
  }
}

/** Lets the user render the content again, or go back to the previous screen. */
function ErrorPage({ onRetry }: { onRetry: () => void }) {
  const navigation = useContext(NavigationContext);
  return (
    <View style={styles.page} testID="ErrorScreen-Wrapper">
      <Text style={styles.title}>{translate('errors.something_went_wrong')}</Text>
      <Button
        title={translate('buttons.refresh')}
        onPress={onRetry}
        testID="ErrorScreen-RefreshButton"
      />
      {navigation?.canGoBack() && (
        <Button
          title={translate('buttons.close')}
          theme={EButtonTheme.darkOutline}
          onPress={navigation.goBack}
          testID="ErrorScreen-CloseButton"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    justifyContent: 'center',
    gap: MetricsSizes.regular,
    padding: MetricsSizes.large,
    backgroundColor: Colors.white,
  },
  title: {
    marginBottom: MetricsSizes.regular,
    textAlign: 'center',
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    lineHeight: LineHeight.large,
    color: Colors.black,
  },
});
