import { SearchableList } from '@/components/UI/SearchableList';
import { isSubstring } from '@/lib/isSubstring';
import { appService } from '@/services/appService';
import { useDispatch, useSelector } from '@/store/hooks';
import { allCurrenciesExtendedSelector, currentCurrencySelector } from '@/store/selectors/settings';
import { setCurrentCurrencyActionCreator } from '@/store/settings/actions';
import { ESelectType, SelectRow } from './SelectRow';

/** Lets the user choose the currency in which values are shown. */
export function CurrencyScreen() {
  const dispatch = useDispatch();
  const currencies = useSelector(allCurrenciesExtendedSelector);
  const current = useSelector(currentCurrencySelector);
  const choose = (code: string) => {
    dispatch(setCurrentCurrencyActionCreator(code));
    appService.settingsManager.setCurrency(code);
  };

  return (
    <SearchableList
      items={Object.entries(currencies)}
      keyOf={([code]) => `Currency-${code}`}
      matches={([code, { symbol = '' }], text) =>
        isSubstring(code, text) || isSubstring(symbol, text)
      }
      renderRow={([code, { symbol }]) => (
        <SelectRow
          title={symbol ? `${code} (${symbol})` : code}
          type={ESelectType.select}
          selected={code === current}
          disabled={code === current}
          callback={() => choose(code)}
          testID={`SelectRow-${code}`}
        />
      )}
      testIDs={{ wrapper: 'Currency-Wrapper', search: 'Search-bar', list: 'Currency-list' }}
    />
  );
}
