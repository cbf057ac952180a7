import { memo, useCallback, useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { OutdatedNotice } from '@/components/UI/OutdatedNotice';
import { Text } from '@/components/UI/Text';
import { TabScrollView } from '@/components/UI/tabs/TabLists';
import { useRefreshByUserWithAbort } from '@/hooks/useRefreshByUserWithAbort';
import { openUrl } from '@/lib/links';
import { isRequestError, isRequestPending, isRequestSuccess } from '@/lib/loadStatus';
import { appService } from '@/services/appService';
import { useDispatch, useSelector } from '@/store/hooks';
import {
  activeAssetChainSelector,
  activeAssetTokenBaseSelector,
  activeAssetTokenSelector,
} from '@/store/selectors/activeAsset';
import { activeAssetTransfersInfoSelector } from '@/store/selectors/activeAssetHistory';
import { isStakingToken } from '@/store/selectors/stakedAmounts';
import type { RootState } from '@/store/state';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ETavroChains } from '@/types/chains';
import { SectionTitle } from '../SectionTitle';
import { StakingSection } from '../stakingRows/StakingSection';
import { getAccountExplorerUrl } from './explorerLinks';
import { Stub } from './Stub';
import { TransferInfoModal } from './sheet/TransferInfoModal';
import { EVMTransferItem, NorvixTransferItem } from './TransferItem';
import { TavroTransferItem } from './tavro/TavroTransferItem';
import type { TransferInfo, TransferItemProps } from './transferInfo';
import { useActiveAssetUpdates } from './useActiveAssetUpdates';

/** The history of the C-Chain contains only moves. Who misses a payment there could make it again. */
const lacksPaymentsSelector = (state: RootState) =>
  activeAssetChainSelector(state) === ETavroChains.C;

const isOutdatedSelector = (state: RootState) =>
  isRequestError(activeAssetTransfersInfoSelector(state).lastStatus) ||
  isRequestError(state.tokens.lastStatus);

/**
 * Lists the newest entries of the active asset's history. A button opens the rest in the explorer.
 */
export function Transactions() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const { reload, reloadWithBalances } = useActiveAssetUpdates();
  const { isRefetchingByUser, refetchByUser } = useRefreshByUserWithAbort(reload);
  const isOutdated = useSelector(isOutdatedSelector);
  const lacksPayments = useSelector(lacksPaymentsSelector);
  const canBeStaked = isStakingToken(useSelector(activeAssetTokenBaseSelector));

  // The entry stays in the state after the sheet has been closed, because the sheet still shows it
  // while it slides away.
  const [info, setInfo] = useState<TransferInfo>({});
  const [isSheetOpen, setSheetOpen] = useState(false);
  const openSheet = useCallback((pressed: TransferInfo) => {
    setInfo(pressed);
    setSheetOpen(true);
  }, []);

  return (
    <>
      <TabScrollView
        refreshing={isRefetchingByUser}
        onRefresh={refetchByUser}
        testID="Transfers-SectionList"
      >
        {canBeStaked && <StakingSection reload={reloadWithBalances} />}
        <SectionTitle>{translate('titles.transactions')}</SectionTitle>
        {lacksPayments && (
          <Text style={styles.payments}>{translate('descriptions.paymentsInExplorer')}</Text>
        )}
        <HistoryRows openTransferInfoModal={openSheet} />
        <EmptyHistory hasStub={!lacksPayments} />
        <Button
          title={translate('buttons.viewFullHistoryOnExplorer')}
          theme={EButtonTheme.darkOutline}
          onPress={() => openUrl(dispatch(getAccountExplorerUrl()))}
          style={styles.explorer}
        />
      </TabScrollView>
      <OutdatedNotice
        isOutdated={isOutdated}
        reload={reloadWithBalances}
        text={translate('errors.outdatedHistory')}
        testID="Transfers-RefreshNotice"
      />
      <TransferInfoModal info={info} isOpen={isSheetOpen} onClose={() => setSheetOpen(false)} />
    </>
  );
}

const HistoryRows = memo(function HistoryRows(props: Omit<TransferItemProps<never>, 'item'>) {
  const list = useSelector((state) => activeAssetTransfersInfoSelector(state).list) ?? [];
  const Row = appService.wallet.isEVMWallet ? EVMTransferItem : NorvixTransferItem;
  return list.map((item, index) => {
    // One transaction may contain several transfers, so the key needs their position in it.
    const firstIndex = list.findIndex(({ transactionId }) => transactionId === item.transactionId);
    const key = `Transfers-${item.transactionId}-${index - firstIndex}`;
    if ('type' in item) return <TavroTransferItem key={key} item={item} {...props} />;
    return <Row key={key} item={item} {...props} />;
  });
});

function EmptyHistory({ hasStub }: { hasStub: boolean }) {
  const { list, initTransfersLoadStatus, lastStatus } = useSelector(
    activeAssetTransfersInfoSelector,
  );
  const { name, symbol } = useSelector(activeAssetTokenSelector);
  if (list?.length) return null;
  if (isRequestPending(initTransfersLoadStatus)) {
    return <ActivityIndicator size="large" color={Colors.gray} style={styles.spinner} />;
  }
  return hasStub && isRequestSuccess(lastStatus) ? <Stub tokenName={name || symbol} /> : null;
}

const styles = StyleSheet.create({
  payments: {
    marginTop: MetricsSizes.tiny,
    marginHorizontal: MetricsSizes.large,
    marginBottom: MetricsSizes.small,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.grey,
  },
  explorer: { margin: MetricsSizes.large, paddingHorizontal: MetricsSizes.small },
  spinner: { marginTop: MetricsSizes.extraHuge, marginBottom: MetricsSizes.regular },
});
