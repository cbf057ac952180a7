import { DefaultTheme, type LinkingOptions, NavigationContainer } from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackScreenProps,
} from '@react-navigation/native-stack';
import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Notifications } from '@/components/UI/Notifications';
import { OverlayHost } from '@/components/UI/overlay/OverlayHost';
import { Text } from '@/components/UI/Text';
import { loadFonts } from '@/platform/layout/fonts';
import { MAX_WEB_WIDTH } from '@/platform/layout/layoutHelper';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { stories } from './stories';

type Screens = { Widgets: undefined; Widget: { name: string; state?: string } };
type Props<Name extends keyof Screens> = NativeStackScreenProps<Screens, Name>;

const Stack = createNativeStackNavigator<Screens>();
const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: Colors.white } };
const linking: LinkingOptions<Screens> = {
  prefixes: [],
  config: { initialRouteName: 'Widgets', screens: { Widgets: '', Widget: ':name/:state?' } },
};

/** The root component of the bundle that shows the wallet's widgets. */
export function App() {
  const [hasFonts, setHasFonts] = useState(false);
  useEffect(() => void loadFonts().then(() => setHasFonts(true)), []);
  if (!hasFonts) return null;
  return (
    <GestureHandlerRootView style={styles.root}>
      <SafeAreaProvider>
        <View style={[styles.root, styles.column]}>
          <OverlayHost>
            <NavigationContainer linking={linking} theme={theme}>
              <OverlayHost>
                <Stack.Navigator screenOptions={{ headerShown: false }}>
                  <Stack.Screen name="Widgets" component={Widgets} />
                  <Stack.Screen name="Widget" component={Widget} />
                </Stack.Navigator>
              </OverlayHost>
            </NavigationContainer>
            <Notifications />
          </OverlayHost>
          <View testID="Kit-Ready" />
        </View>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

function Widgets({ navigation }: Props<'Widgets'>) {
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {Object.keys(stories).map((name) => (
        <Pressable key={name} role="link" onPress={() => navigation.push('Widget', { name })}>
          <Text style={styles.link}>{name}</Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

function Widget({ navigation, route }: Props<'Widget'>) {
  const { name, state } = route.params;
  const story = stories[name];
  if (!story) return <Text style={styles.page}>{`There is no kit/stories/${name}.tsx`}</Text>;

  const SingleState = state && story.states[state];
  if (SingleState) return <SingleState />;
  return (
    <ScrollView testID="Kit-Page" contentContainerStyle={styles.page}>
      {Object.entries(story.states).map(([title, State]) => (
        <View key={title} style={styles.state}>
          <Pressable role="link" onPress={() => navigation.push('Widget', { name, state: title })}>
            <Text style={styles.title}>{title}</Text>
          </Pressable>
          {story.fullScreen ? null : <State />}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1 },
  column: {
    width: '100%',
    maxWidth: MAX_WEB_WIDTH,
    alignSelf: 'center',
    overflow: 'hidden',
    backgroundColor: Colors.white,
  },
  page: { padding: 20 },
  link: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.regular, paddingVertical: 8 },
  state: { marginBottom: 28 },
  title: {
    marginBottom: 10,
    fontSize: FontSize.tiny,
    color: Colors.trolleyGrey,
  },
});
