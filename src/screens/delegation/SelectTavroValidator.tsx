/*
 * Shows the validators to delegate to, with a search by node ID or name. The list passes through
 * two memoized stages, sorting and then searching, so that typing does not sort it again. The data
 * comes from the store, and a hook requests it when the screen mounts and then again at an
 * interval. Tapping a validator puts it into the delegation context and opens the amount step.
 */
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useCallback, useDeferredValue, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { StakingStepsHeader } from '@/components/staking/StakingStepsHeader';
import { DelayedSpinner } from '@/components/UI/DelayedSpinner';
import { noScrollAnchoring } from '@/components/UI/noScrollAnchoring';
import { SearchBar } from '@/components/UI/SearchBar';
import { Text } from '@/components/UI/Text';
import { useEvent } from '@/hooks/useEvent';
import { useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { keyboardDismissMode } from '@/platform/input/keyboardDismissMode';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { useDispatch, useSelector } from '@/store/hooks';
import {
  tavroComposedValidatorsSelector,
  tavroCurrentSupplySelector,
} from '@/store/selectors/staking';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import {
  fetchValidatorsMetadata,
  getStakingInfo,
  getTavroCurrentSupply,
} from '@/store/staking/operations';
import { Colors, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { DelegateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { useDelegateContext } from './delegateContext';
import { ValidatorBlock } from './ValidatorBlock';
import { findValidators, sortValidators } from './validatorList';

/**
 * In milliseconds.
 */
const VALIDATORS_UPDATE_INTERVAL = 15_000;

/** Keeps the validators current, and loads what could not be loaded when the app started. */
function useValidators() {
  const dispatch = useDispatch();
  const validators = useSelector(tavroComposedValidatorsSelector);
  const hasSupply = useSelector(tavroCurrentSupplySelector) !== undefined;
  // Separates "still loading" from "loading failed", as the validators are undefined in both
  // cases.
  const [hasTriedToLoad, setTriedToLoad] = useState(false);
  // The first call passes false and requests the validators only if the store has none, whereas a
  // refresh requests them regardless. The supply is requested until it is known. Only the request
  // for the validators is awaited, because the empty list's message depends on it alone.
  const load = useEvent(async (isRefresh: boolean) => {
    dispatch(fetchValidatorsMetadata());
    if (!hasSupply) dispatch(getTavroCurrentSupply());
    if (isRefresh || !validators) await dispatch(getStakingInfo());
    setTriedToLoad(true);
  });
  // void discards the promise, since an effect may return nothing but a cleanup function.
  useLayoutEffect(() => void load(false), [load]);
  const isActive = true;
  useKeepUpToDate(VALIDATORS_UPDATE_INTERVAL, () => load(true), isActive);
  return { validators, hasTriedToLoad };
}

/**
 * The key follows the node and not the position, so a row keeps its identity when a refresh
 * changes the order.
 */
const keyOf = ({ nodeID }: ComposedValidator) => `Validator-${nodeID}`;
/** A validator with a name has one more line. */
const rowTypeOf = ({ name }: ComposedValidator) => (name ? 'named' : 'unnamed');

export function SelectTavroValidator({ navigation }: DelegateScreenProps) {
  const translate = useTranslation();
  const [, setContext] = useDelegateContext();
  const { validators, hasTriedToLoad } = useValidators();
  const [search, setSearch] = useState('');
  const sorted = useMemo(() => sortValidators(validators), [validators]);
  // Typed letters are rendered before the list, so that typing stays smooth.
  const deferredSearch = useDeferredValue(search);
  // While deferredSearch lags behind the typed text, its value is unchanged and the memo returns
  // the previous result without searching.
  const found = useMemo(() => findValidators(sorted, deferredSearch), [sorted, deferredSearch]);

  const list = useRef<FlashListRef<ComposedValidator>>(null);
  // A new search usually changes the length of the list, so it starts at the top again. Otherwise
  // the old offset could hide the first matches.
  const onSearch = useEvent((text: string) => {
    setSearch(text);
    list.current?.scrollToOffset({ offset: 0, animated: false });
  });
  const choose = useEvent((validator: ComposedValidator) => {
    // A second tap while the next step slides in must not change the choice.
    if (!navigation.isFocused()) return;
    // The context is filled before navigating because the next steps read the validator's endTime,
    // fee and remainingStake from it.
    setContext({ validator });
    navigation.navigate(EScreens.SelectTavroStakingAmount);
  });
  // The function keeps its identity while the user types, which spares the list from rendering its
  // rows again for that reason.
  const renderItem = useCallback(
    ({ item }: { item: ComposedValidator }) => <ValidatorBlock validator={item} onPress={choose} />,
    [choose],
  );

  // An empty list has three meanings here. With validators in the store, the search has no match.
  // Without them, it shows an error once a load has been tried, and a spinner before that.
  return (
    <View style={styles.screen} testID="SelectTavroValidator-Wrapper">
      <View style={styles.top}>
        <StakingStepsHeader testID="SelectTavroValidator" />
        <SearchBar onSearch={onSearch} placeholder={translate('placeholders.searchNodeIdOrName')} />
      </View>
      <FlashList
        ref={list}
        data={found}
        keyExtractor={keyOf}
        getItemType={rowTypeOf}
        renderItem={renderItem}
        maintainVisibleContentPosition={noScrollAnchoring}
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
        ListEmptyComponent={
          validators || hasTriedToLoad ? (
            <Text style={styles.empty}>
              {translate(validators ? 'notFound' : 'errors.rpcError')}
            </Text>
          ) : (
            <DelayedSpinner color={Colors.white} style={styles.spinner} />
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  top: {
    gap: MetricsSizes.regular,
    paddingHorizontal: MetricsSizes.large,
    paddingBottom: MetricsSizes.tiny,
  },
  list: { paddingBottom: layoutHelper.getSafeAreaBottomMargin() },
  spinner: { margin: MetricsSizes.extraHuge },
  empty: {
    margin: MetricsSizes.extraHuge,
    textAlign: 'center',
    lineHeight: LineHeight.large,
    color: Colors.nickel,
  },
});
