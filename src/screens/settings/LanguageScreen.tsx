import { SearchableList } from '@/components/UI/SearchableList';
import { isSubstring } from '@/lib/isSubstring';
import { appService } from '@/services/appService';
import { useDispatch, useSelector } from '@/store/hooks';
import { currentLanguageSelector } from '@/store/selectors/settings';
import { setCurrentLanguageActionCreator } from '@/store/settings/actions';
import { type LanguageCode, languagesList } from '@/translations/languages';
import { ESelectType, SelectRow } from './SelectRow';

/** Each language is written in itself. */
export function LanguageScreen() {
  const dispatch = useDispatch();
  const current = useSelector(currentLanguageSelector);
  const choose = (code: LanguageCode) => {
    appService.languageService.setLanguage(code);
    dispatch(setCurrentLanguageActionCreator(code));
  };

  return (
    <SearchableList
      items={languagesList}
      keyOf={({ code }) => code}
      matches={({ name }, text) => isSubstring(name, text)}
      renderRow={({ name, code }) => (
        <SelectRow
          title={name}
          type={ESelectType.select}
          selected={code === current}
          disabled={code === current}
          callback={() => choose(code)}
          testID={`SelectRow-${name}`}
        />
      )}
      testIDs={{ wrapper: 'Language-wrapper', search: 'Search-input' }}
    />
  );
}
