import { SearchableList } from '@/components/UI/SearchableList';
import { isSubstring } from '@/lib/isSubstring';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { useDispatch, useSelector } from '@/store/hooks';
import { currentLanguageSelector } from '@/store/selectors/settings';
import { setCurrentLanguageActionCreator } from '@/store/settings/actions';
import { type LanguageCode, languagesList } from '@/translations/languages';
import { shownLanguage, translate } from '@/translations/translate';
import { ESelectType, SelectRow } from './SelectRow';

/** Lets the user choose the language. Each language is listed under its native name. */
export function LanguageScreen() {
  const dispatch = useDispatch();
  const current = useSelector(currentLanguageSelector);
  const choose = async (code: LanguageCode) => {
    dispatch(setCurrentLanguageActionCreator(code));
    if (await appService.languageService.setLanguage(code)) return;
    // The texts could not be loaded, so the language that is still shown is selected again.
    dispatch(setCurrentLanguageActionCreator(shownLanguage()));
    toast.error(translate('errors.something_went_wrong'));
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
