import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Header } from '@/components/UI/Header';
import { RefreshSpinner } from '@/components/UI/RefreshSpinner';
import { Text } from '@/components/UI/Text';
import { CollapsibleTabs, type Tab } from '@/components/UI/tabs/CollapsibleTabs';
import { useStatusBar } from '@/hooks/useStatusBar';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { safelyGoBack } from '@/services/navigation';
import { useSelector } from '@/store/hooks';
import {
  activeAssetTokenBaseSelector,
  activeAssetTokenSelector,
} from '@/store/selectors/activeAsset';
import { isActiveAssetDataUpdateStatusPendingSelector } from '@/store/selectors/activeAssetHistory';
import { marketPairsBySymbolSelector } from '@/store/selectors/dexMarkets';
import type { RootState } from '@/store/state';
import { Colors } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { EAssetDetailTabs, type WalletScreenProps } from '@/types/routes';
import { PriceChart } from './chart/PriceChart';
import { AssetDetailHeader, HEADER_HEIGHT } from './header/AssetDetailHeader';
import { Transactions } from './history/Transactions';

type Props = WalletScreenProps<'Transfers'>;

/**
 * Returns a string that identifies the account and its active asset. It contains the account's
 * first key because accounts of some networks have no name.
 */
function accountAndAssetSelector(state: RootState): string {
  const { actor, keys } = currentAuthSelector(state) ?? {};
  const { symbol, contract, chain } = activeAssetTokenBaseSelector(state);
  return [actor, keys?.[0], symbol, contract, chain].join();
}

/** The page of the active asset. Its state is reset when the account, asset or initial tab changes. */
export function Transfers(props: Props) {
  const accountAndAsset = useSelector(accountAndAssetSelector);
  return <AssetPage key={`${accountAndAsset},${props.route.params?.initialTabName}`} {...props} />;
}

const header = <AssetDetailHeader />;
const { transactions, priceChart } = EAssetDetailTabs;

function AssetPage({ navigation, route }: Props) {
  useStatusBar('dark-content');
  const translate = useTranslation();
  const symbol = useSelector((state) => activeAssetTokenSelector(state).symbol);
  const name = useSelector((state) => activeAssetTokenSelector(state).name);
  const hasChart = useSelector(marketPairsBySymbolSelector(symbol)).length > 0;
  const initialTabName = route.params?.initialTabName;
  const [focusedTab, setFocusedTab] = useState<string>(initialTabName ?? transactions);

  const tabs = useMemo<Tab[]>(() => {
    const all = [
      { name: transactions, label: translate('titles.transactions'), content: <Transactions /> },
      { name: priceChart, label: translate('titles.priceChart'), content: <PriceChart /> },
    ];
    return hasChart ? all : all.slice(0, 1);
  }, [translate, hasChart]);

  return (
    <View style={styles.screen}>
      <Header
        light
        headerLeft={
          <ButtonIcon
            icon={<SmallArrowLeftIcon color={Colors.black} />}
            onPress={safelyGoBack(navigation)}
            accessibilityLabel={translate('screenReader.back')}
            testID="Transfers-back-button"
          />
        }
        title={<Text>{name || symbol}</Text>}
        headerRight={<UpdateSpinner isHistoryOpen={focusedTab === transactions} />}
      />
      <CollapsibleTabs
        tabs={tabs}
        initialTabName={initialTabName}
        onTabChange={setFocusedTab}
        header={header}
        headerHeight={HEADER_HEIGHT}
        snapThreshold={target === 'web' ? undefined : 0.5}
      />
    </View>
  );
}

function UpdateSpinner({ isHistoryOpen }: { isHistoryOpen: boolean }) {
  const isPending = useSelector(isActiveAssetDataUpdateStatusPendingSelector);
  return <RefreshSpinner isShown={isHistoryOpen && isPending} testID="Transfers-Spinner" />;
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.white } });
