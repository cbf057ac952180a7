/*
 * Shows the placeholder of an empty list with a button, with only a title, and with long German
 * texts, each time in an area of fixed height.
 */
import { View } from 'react-native';
import { EmptyList } from '@/components/UI/EmptyList';

export const WithButton = () => (
  <View style={{ height: 420 }}>
    <EmptyList
      title="No collections yet"
      subtitle={'Your NFTs will appear here.\nFind the first one on the market.'}
      button={{ title: 'Go to the market', onPress: () => {} }}
    />
  </View>
);

/**
 * The height is set through the component's own wrapper style here, without a View around it.
 */
export const OnlyTitle = () => <EmptyList title="Nothing found" wrapperStyle={{ height: 200 }} />;

export const LongTexts = () => (
  <View style={{ height: 420 }}>
    <EmptyList
      title="Du hast noch keine Sammlung von Kunstwerken"
      button={{ title: 'Zum Marktplatz für Sammlerstücke gehen', onPress: () => {} }}
    />
  </View>
);
