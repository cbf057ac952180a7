import { type ReactElement, type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/UI/Text';
import { SystemMenu } from '@/platform/input/SystemMenu';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { PressArea } from '../PressArea';
import { DropdownView } from './DropdownView';
import type { IconConfig } from './iconConfig';
import { MenuItemIcon } from './MenuItemIcon';

export interface ContextMenuItem {
  /** The translated title, which must be unique in the menu. */
  title: string;
  icon?: ReactElement | IconConfig;
  onPress?: () => void;
}

interface Props {
  itemsList: readonly ContextMenuItem[];
  buttonContent: ReactNode;
  /** The style of the view around `buttonContent`. */
  buttonWrapper?: StyleProp<ViewStyle>;
  optionsWrapperStyle?: StyleProp<ViewStyle>;
  disabled?: boolean;
  handleMenuVisibility?: (isOpened: boolean) => void;
  /** The label for screen readers, if the trigger has no text. */
  accessibilityLabel?: string;
}

/** A button that opens a menu. On iPhones this is a menu of the system, and elsewhere a popup of the app. */
export function ContextMenu(props: Props) {
  const { itemsList, disabled } = props;
  if (!SystemMenu) return <RenderedMenu {...props} />;
  return (
    <View
      accessible
      role="button"
      aria-label={props.accessibilityLabel}
      aria-disabled={disabled}
      testID="DropdownView-Button"
    >
      <View style={[styles.trigger, props.buttonWrapper]}>{props.buttonContent}</View>
      {!disabled && (
        <SystemMenu
          rows={itemsList.map(({ title, icon }) => ({
            title,
            icon: icon && 'imageValue' in icon ? icon.imageValue : undefined,
          }))}
          onChoose={(chosen) => itemsList.find(({ title }) => title === chosen)?.onPress?.()}
          onVisibility={(isOpened) => props.handleMenuVisibility?.(isOpened)}
        />
      )}
    </View>
  );
}

function RenderedMenu({ itemsList, handleMenuVisibility, ...props }: Props) {
  const [isOpened, setOpened] = useState(false);
  const toggle = (willOpen: boolean) => {
    handleMenuVisibility?.(willOpen);
    setOpened(willOpen);
  };
  return (
    <DropdownView
      isOpened={isOpened}
      onToggleDropdownView={toggle}
      disabled={props.disabled}
      accessibilityLabel={props.accessibilityLabel}
      buttonContent={
        <View style={[styles.trigger, props.buttonWrapper]}>{props.buttonContent}</View>
      }
      popupContainerStyle={[styles.menu, props.optionsWrapperStyle]}
    >
      {itemsList.map(({ title, icon, onPress }, index) => (
        <PressArea
          key={title}
          role="menuitem"
          style={[styles.row, index < itemsList.length - 1 && styles.line]}
          onPress={() => {
            toggle(false);
            onPress?.();
          }}
        >
          <Text style={styles.title} maxFontSizeMultiplier={1.3}>
            {title}
          </Text>
          {icon && <MenuItemIcon icon={icon} />}
        </PressArea>
      ))}
    </DropdownView>
  );
}

const styles = StyleSheet.create({
  trigger: { paddingLeft: MetricsSizes.regular },
  menu: { minWidth: 200, borderRadius: 10, opacity: 0.96 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: MetricsSizes.small,
    padding: MetricsSizes.regular,
    outlineOffset: -2,
  },
  line: { borderBottomWidth: 0.42, borderColor: Colors.philippineSilver },
  title: {
    flex: 1,
    minWidth: 0, // This lets long words break.
    fontSize: FontSize.regular,
    color: Colors.eerieBlack,
  },
});
