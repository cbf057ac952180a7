/*
 * Opens a sheet that shows the current account's public key and a field for a name. The typed name
 * stays in local state until the sheet closes, and then a single dispatch stores it together with
 * the flag that stops further asking. Saving and dismissing both go through the same closing
 * function and differ only in whether a name is passed.
 */
import { useState } from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { SmallCrossIcon } from '@/components/Icons/SmallCrossIcon';
import { Button } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { Caption } from '@/components/UI/Caption';
import { Sheet } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { Text } from '@/components/UI/Text';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { updateAccountInfoActionCreator } from '@/store/account/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';

/** Asks for the name of an account that has only a key. It asks only once, even if the user enters no name. */
export function EnterAccountNameModal() {
  const translate = useTranslation();
  const dispatch = useDispatch();
  // This is the first key of the current account. The optional chaining gives undefined if there
  // is no account or it has no keys, and the text below then stays empty.
  const publicKey = useSelector((state) => currentAuthSelector(state)?.keys?.[0]);
  // The sheet is open from the first render and closes itself through this state, so the parent
  // passes no props and gets no callback.
  const [isOpen, setOpen] = useState(true);
  const [name, setName] = useState('');
  // Needed because the border belongs to the frame around the input, which does not receive focus
  // itself.
  const [isFocused, setFocused] = useState(false);
  const title = translate('placeholders.accountName');

  // Without an argument the name is dispatched as undefined, while the flag is true in both cases.
  // Dropping the flag on dismissal would break the rule that the user is asked only once.
  const close = (chosenName?: string) => {
    dispatch(updateAccountInfoActionCreator({ name: chosenName, shouldNotAskAccountName: true }));
    setOpen(false);
  };
  // The wrapper takes no parameters, so nothing that the sheet or its header might pass to a close
  // handler can end up as the account name.
  const dismiss = () => close();
  // The button and the submit key of the keyboard share this handler, so both end in the same
  // dispatch and then close the sheet.
  const save = () => close(name);

  return (
    <Sheet
      isOpen={isOpen}
      onClose={dismiss}
      label={title}
      height={W_HEIGHT * 0.95}
      header={<SheetHeader title={title} onClose={dismiss} closeButtonSide="left" />}
      footer={
        <View style={styles.footer}>
          <Text style={styles.note}>{translate('warnings.enterAccountName')}</Text>
          <Button
            title={translate('buttons.addAccountName')}
            onPress={save}
            disabled={name === ''}
            testID="EnterAccountNameModal-Button"
          />
        </View>
      }
    >
      <View style={styles.body} testID="EnterAccountNameModal-Wrapper">
        <Text style={styles.description}>{translate('descriptions.addAccountName')}</Text>
        <Caption style={styles.label}>{translate('titles.publicKey')}</Caption>
        <Text style={styles.publicKey} selectable>
          {publicKey}
        </Text>
        <Caption style={styles.label}>{title}</Caption>
        <View style={[styles.frame, isFocused && styles.focused]}>
          <TextInput
            value={name}
            onChangeText={setName}
            onSubmitEditing={save}
            onFocus={() => setFocused(true)}
            onBlur={() => setFocused(false)}
            autoFocus
            autoComplete="off"
            returnKeyType="done"
            placeholder={title}
            placeholderTextColor={Colors.trolleyGrey}
            aria-label={title}
            style={styles.field}
            testID="EnterAccountNameModal-Input"
          />
          {name !== '' && (
            <ButtonIcon
              icon={<SmallCrossIcon size={14} color={Colors.trolleyGrey} />}
              onPress={() => setName('')}
              accessibilityLabel={translate('buttons.clear')}
              style={styles.clear}
              testID="EnterAccountNameModal-Clear_Button"
            />
          )}
        </View>
      </View>
    </Sheet>
  );
}

/**
 * Used for the height of the frame and also for the width of the clear button, which gives that
 * button a tap area about as wide as the field is high.
 */
const FIELD_HEIGHT = 48;

/**
 * These values are computed once when the module loads, including the bottom margin of the footer.
 * In the field, a minimum width of 0 lets the input shrink within the row, so that the clear
 * button keeps its full width beside a long name.
 */
const styles = StyleSheet.create({
  body: { padding: MetricsSizes.medium },
  description: { fontSize: FontSize.regular, lineHeight: LineHeight.large, color: Colors.gray6f },
  label: { marginTop: MetricsSizes.large, marginBottom: MetricsSizes.small },
  publicKey: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.gray6f },
  frame: {
    flexDirection: 'row',
    height: FIELD_HEIGHT,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.lightGray,
  },
  focused: { borderColor: Colors.black },
  field: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 0,
    paddingHorizontal: MetricsSizes.regular,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.regular,
    color: Colors.black,
    // The frame shows the focus instead.
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
  clear: { alignItems: 'center', justifyContent: 'center', width: FIELD_HEIGHT },
  footer: {
    gap: MetricsSizes.regular,
    paddingTop: MetricsSizes.small,
    paddingHorizontal: MetricsSizes.medium,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  note: { lineHeight: LineHeight.medium, fontSize: FontSize.small, color: Colors.gray6f },
});
