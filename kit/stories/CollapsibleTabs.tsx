/*
 * Shows tabbed pages with a collapsing header, without a header, and with a custom tab bar on
 * black. CollapsibleTabs takes the header and the content of each tab as elements. Header gets the
 * scroll offset from a hook rather than through props and turns it into an animated style. The
 * tabs hold either a long list that can be refreshed or a single line of text.
 */
import {
  type NavigationProp,
  type ParamListBase,
  StackActions,
  useNavigation,
} from '@react-navigation/native';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Text } from '@/components/UI/Text';
import { CollapsibleTabs } from '@/components/UI/tabs/CollapsibleTabs';
import { CustomTabBar } from '@/components/UI/tabs/CustomTabBar';
import { TabFlashList, TabScrollView } from '@/components/UI/tabs/TabLists';
import { useHeaderOffset } from '@/components/UI/tabs/tabsContext';
import { HEADER_MIN_HEIGHT, WALLET_HEADER_HEIGHT } from '@/platform/layout/constants';
import { toast } from '@/services/feedback/toast';
import { Colors, FontFamily, FontSize } from '@/theme/theme';

export const fullScreen = true;

/**
 * The strings run from "Token 1" to "Token 500". With rows 64 high that makes a list of 32,000,
 * far longer than a screen.
 */
const rows = Array.from({ length: 500 }, (_, index) => `Token ${index + 1}`);

function Header() {
  const offset = useHeaderOffset();
  // The difference between the full and the minimum height ends both input ranges below, so the
  // text reaches its final size and place at the same offset. It must stay above zero for the
  // ranges to rise.
  const distance = WALLET_HEADER_HEIGHT - HEADER_MIN_HEIGHT;
  // Halfway along the distance the font size is 33 and the text has moved down by 55. Clamping
  // holds 48 and 0 for offsets below zero, and 18 and 110 past the distance, so scrolling too far
  // cannot make the text grow or drift. The offset is read inside the animated style, so a scroll
  // updates the text without a React render.
  const shrinking = useAnimatedStyle(() => ({
    fontSize: interpolate(offset.get(), [0, distance], [48, 18], 'clamp'),
    transform: [{ translateY: interpolate(offset.get(), [0, distance], [0, 110], 'clamp') }],
  }));
  return (
    <View style={styles.header}>
      <BlurredCirclesBackground horizontalFlipped height={WALLET_HEADER_HEIGHT} blurAmount={50} />
      <Animated.Text style={[styles.balance, shrinking]}>$1,234.56</Animated.Text>
      <Pressable role="button" onPress={() => toast.success('Sent')}>
        <Text style={{ color: Colors.white }}>Send</Text>
      </Pressable>
    </View>
  );
}

function Tokens() {
  // With ParamListBase the compiler does not check route names or params, so a renamed 'Widget'
  // route would only show up when a row is pressed. A push adds a new screen even if the same
  // route is already on top.
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const [refreshing, setRefreshing] = useState(false);
  // The flag is set at once because the list is told through its props whether it is refreshing. A
  // timer clears it after 1.5 seconds; the rows stay the same.
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), 1500);
  };
  return (
    <TabFlashList
      data={rows}
      refreshing={refreshing}
      onRefresh={refresh}
      renderItem={({ item }) => (
        <Pressable
          role="button"
          style={styles.row}
          onPress={() => navigation.dispatch(StackActions.push('Widget', { name: 'Sheet' }))}
        >
          <View style={styles.coin} />
          <Text style={styles.text}>{item}</Text>
          <Text style={styles.amount}>1.2345</Text>
        </Pressable>
      )}
    />
  );
}

/**
 * One line of text, the opposite case to the 500 rows of Tokens: the content alone is too short to
 * scroll the header away.
 */
const ShortContent = () => (
  <TabScrollView>
    <Text style={[styles.text, { padding: 20 }]}>No collections yet</Text>
  </TabScrollView>
);

/**
 * Tokens is used in two tabs, as two elements. Each has its own refreshing state, so pulling one
 * list down leaves the other alone.
 */
export const WalletHome = () => (
  <CollapsibleTabs
    header={<Header />}
    headerHeight={WALLET_HEADER_HEIGHT}
    minHeaderHeight={HEADER_MIN_HEIGHT}
    snapThreshold={0.5}
    tabs={[
      { name: 'tokens', label: 'Tokens', content: <Tokens /> },
      { name: 'nfts', label: 'NFTs', content: <ShortContent /> },
      { name: 'more', label: 'More tokens', content: <Tokens /> },
    ]}
  />
);

export const WithoutHeader = () => (
  <CollapsibleTabs
    tabs={[
      { name: 'phrase', label: 'Recovery phrase', content: <ShortContent /> },
      { name: 'key', label: 'Private key', content: <ShortContent /> },
    ]}
  />
);

/**
 * The given tab bar props are spread first, so the styles and colours set here win over any of the
 * same name. Black is set both on the container and on the bar's wrapper.
 */
export const LightOnDark = () => (
  <CollapsibleTabs
    style={{ backgroundColor: Colors.black }}
    renderTabBar={(props) => (
      <CustomTabBar
        {...props}
        wrapperStyle={{ backgroundColor: Colors.black }}
        indicatorStyle={{ height: 2, backgroundColor: Colors.white }}
        tabStyle={{ borderBottomWidth: 1, borderColor: Colors.gray34 }}
        colors={{ active: Colors.white }}
      />
    )}
    tabs={[
      { name: 'info', label: 'Info', content: <ShortContent /> },
      { name: 'history', label: 'History', content: <ShortContent /> },
    ]}
  />
);

const styles = StyleSheet.create({
  header: {
    height: WALLET_HEADER_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 20,
    backgroundColor: Colors.black,
  },
  balance: { fontFamily: FontFamily.inter.bold, color: Colors.white },
  row: {
    height: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderColor: Colors.whiteSmoke,
  },
  coin: { width: 36, height: 36, borderRadius: 18, backgroundColor: Colors.whisper },
  text: { flex: 1, fontFamily: FontFamily.inter.medium, fontSize: FontSize.regular },
  amount: { fontFamily: FontFamily.inter.normal, fontSize: FontSize.regular },
});
