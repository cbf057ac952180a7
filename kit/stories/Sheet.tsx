import { useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { Card } from '@/components/UI/overlay/Card';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { Colors, FontFamily, FontSize } from '@/types/theme';

export const fullScreen = true;

interface OpenerProps {
  title: string;
  children: (isOpen: boolean, close: () => void, closed: () => void) => React.ReactNode;
}

function Opener({ title, children }: OpenerProps) {
  const [isOpen, setOpen] = useState(true);
  const [closings, setClosings] = useState(0);
  return (
    <View style={styles.page}>
      <Pressable role="button" onPress={() => setOpen(true)}>
        <Text style={styles.text}>{title}</Text>
      </Pressable>
      <Text>{`Closed ${closings} times`}</Text>
      {children(
        isOpen,
        () => setOpen(false),
        () => setClosings(closings + 1),
      )}
    </View>
  );
}

export const AsHighAsItsContent = () => (
  <Opener title="Open">
    {(isOpen, close, closed) => (
      <Sheet isOpen={isOpen} onClose={close} onClosed={closed} label="Purchases" hasHandle>
        <View style={styles.content}>
          <Text style={styles.text}>Making purchases</Text>
          <TextInput aria-label="Name" placeholder="Name" />
          <Pressable role="button" onPress={close}>
            <Text style={styles.text}>Continue</Text>
          </Pressable>
        </View>
      </Sheet>
    )}
  </Opener>
);

const rows = Array.from({ length: 200 }, (_, index) => `Row ${index + 1}`);

export const LongContent = () => (
  <Opener title="Open">
    {(isOpen, close, closed) => (
      <Sheet isOpen={isOpen} onClose={close} onClosed={closed} label="Long" hasHandle>
        <View style={styles.content}>
          {rows.slice(0, 40).map((row) => (
            <Text key={row} style={styles.text}>
              {row}
            </Text>
          ))}
        </View>
      </Sheet>
    )}
  </Opener>
);

export const WithList = () => (
  <Opener title="Open">
    {(isOpen, close, closed) => (
      <Sheet
        isOpen={isOpen}
        onClose={close}
        onClosed={closed}
        label="Tokens"
        height={W_HEIGHT - STATUSBAR_HEIGHT - 60}
        header={<Text style={[styles.text, styles.header]}>Tokens</Text>}
        footer={<Text style={[styles.text, styles.header]}>Footer</Text>}
        hasList
        isDark
      >
        <SheetList
          data={rows}
          renderItem={({ item }) => <Text style={[styles.text, styles.light]}>{item}</Text>}
        />
      </Sheet>
    )}
  </Opener>
);

export const CenteredCard = () => (
  <Opener title="Open">
    {(isOpen, close, closed) => (
      <Card isOpen={isOpen} onClose={close} onClosed={closed} label="Derivation path">
        <Text style={styles.text}>Only the button closes this card.</Text>
        <Pressable role="button" onPress={close}>
          <Text style={styles.text}>Continue</Text>
        </Pressable>
      </Card>
    )}
  </Opener>
);

const styles = StyleSheet.create({
  page: { flex: 1, padding: 20, gap: 10 },
  content: { padding: 20, gap: 10 },
  header: { textAlign: 'center', padding: 16, color: Colors.white },
  text: { fontFamily: FontFamily.inter.normal, fontSize: FontSize.regular, lineHeight: 24 },
  light: { color: Colors.white, paddingHorizontal: 20, paddingVertical: 12 },
});
