/*
 * Shows context menus at the top, in the middle and at the bottom of a page, opened from text or
 * from an icon. NetworkMenu derives its items from the network list and follows the menu's
 * visibility to turn its arrow, while WalletMenu has fixed items. Items with a handler answer with
 * a toast, which shows that the press arrived.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ExploreIcon } from '@/components/Icons/ExploreIcon';
import { EyeIcon } from '@/components/Icons/EyeIcon';
import { MenuIcon } from '@/components/Icons/MenuIcon';
import { getNetworkIcon, getNetworkIconSource } from '@/components/Icons/networkIcons';
import { RotatingArrowBottomIcon } from '@/components/Icons/RotatingArrowBottomIcon';
import { ContextMenu } from '@/components/UI/menu/ContextMenu';
import { EIconTypes, getIconConfig, iOSSymbols } from '@/components/UI/menu/iconConfig';
import { Text } from '@/components/UI/Text';
import { toast } from '@/services/feedback/toast';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { NETWORK_DICT } from '@/types/chains';

export const fullScreen = true;

function NetworkMenu() {
  // The menu reports its visibility here, but the state goes to the arrow alone. It is not passed
  // back to the menu, so setting it would not open or close anything.
  const [isOpened, setOpened] = useState(false);
  return (
    <ContextMenu
      handleMenuVisibility={setOpened}
      buttonContent={
        <View style={styles.network}>
          <Text style={styles.light}>NVX Network</Text>
          <RotatingArrowBottomIcon shouldRotate={isOpened} />
        </View>
      }
      itemsList={Object.values(NETWORK_DICT).map(({ key, value: title }) => ({
        title,
        icon: getNetworkIcon(key),
        // Each handler keeps the title of its own item, so the toast names the network that was
        // chosen. The key serves only to find the icon.
        onPress: () => toast.success(title),
      }))}
    />
  );
}

/**
 * The button is an icon without any text, so the label is what gives it a name for screen readers.
 * The second item has no handler, which covers an entry that does nothing of its own.
 */
const WalletMenu = () => (
  <ContextMenu
    accessibilityLabel="Menu"
    buttonContent={<MenuIcon color={Colors.philippineSilver} />}
    itemsList={[
      {
        title: 'View on explorer',
        icon: <ExploreIcon />,
        onPress: () => toast.success('Explorer'),
      },
      { title: 'Show tokens with a zero balance', icon: <EyeIcon /> },
    ]}
  />
);

/**
 * The last line has an automatic top margin, which takes up the free height and pushes its menus
 * to the lower edge of the page. Its first menu describes icons by config objects instead of
 * elements, and its second is disabled and has no items.
 */
export const Positions = () => (
  <View style={styles.page}>
    <View style={styles.header}>
      <NetworkMenu />
    </View>
    <View style={styles.line}>
      <Text style={styles.text}>Tokens</Text>
      <WalletMenu />
    </View>
    <View style={[styles.line, styles.end]}>
      <ContextMenu
        buttonContent={<Text style={styles.text}>On an iPhone</Text>}
        itemsList={[
          { title: 'Symbol', icon: getIconConfig(EIconTypes.system, iOSSymbols.eyeSlash) },
          {
            title: 'Image',
            icon: getIconConfig(EIconTypes.require, getNetworkIconSource('tavro')),
          },
          { title: 'No image', icon: getIconConfig(EIconTypes.require, '') },
        ]}
      />
      <ContextMenu buttonContent={<Text>Off</Text>} itemsList={[]} disabled />
    </View>
  </View>
);

/**
 * The automatic margin in end works only because page fills the height with flex: 1; without that
 * there would be no free space to take up.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  header: { alignItems: 'center', padding: 24, backgroundColor: Colors.black },
  network: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  light: { fontSize: FontSize.regular, color: Colors.white },
  line: { flexDirection: 'row', justifyContent: 'space-between', padding: 20 },
  end: { marginTop: 'auto' },
  text: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.regular },
});
