import { TabScrollView } from '@/components/UI/tabs/TabLists';
import type { TypedKeyAdvice } from '@/services/keys/typedKeyAdvice';
import { useTranslation } from '@/translations/translate';
import { EWelcomeBackTabs } from '@/types/enums';
import { SecretInput } from './SecretInput';

interface Props {
  privateKey: string;
  handleInputPrivateKey: (text: string) => void;
  onSubmitHandler: (tab: EWelcomeBackTabs) => void;
  errorMessages: string | null;
  advice?: TypedKeyAdvice;
}

export function PrivateKey(props: Props) {
  const translate = useTranslation();
  return (
    <TabScrollView bounces={false} keyboardShouldPersistTaps="handled">
      <SecretInput
        value={props.privateKey}
        onChange={props.handleInputPrivateKey}
        onSubmit={() => props.onSubmitHandler(EWelcomeBackTabs.PrivateKey)}
        placeholder={translate('placeholders.privateKey')}
        errorMessage={props.errorMessages}
        advice={props.advice}
        testID="WelcomeBack-TextInput"
      />
    </TabScrollView>
  );
}
