import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ItemRow } from '@/components/UI/ItemRow';
import { Card } from '@/components/UI/overlay/Card';
import { Sheet, SheetList } from '@/components/UI/overlay/Sheet';
import { SheetHeader } from '@/components/UI/overlay/SheetHeader';
import { Text } from '@/components/UI/Text';
import { STATUSBAR_HEIGHT, W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontFamily, FontSize, LineHeight } from '@/theme/theme';

export const fullScreen = true;

interface OpenerProps {
  title: string;
  children: (isOpen: boolean, close: () => void, onClosed: () => void) => React.ReactNode;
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
    {(isOpen, close, onClosed) => (
      <Sheet isOpen={isOpen} onClose={close} onClosed={onClosed} label="Purchases" hasHandle>
        <View style={styles.purchase}>
          <Text role="heading" style={styles.heading}>
            Making purchases with Tavro Pay
          </Text>
          <Text style={styles.description}>
            You can buy cryptocurrency with a debit or credit card and have the tokens deposited
            directly into your wallet.
          </Text>
          <View style={styles.buttons}>
            <Button
              title="Cancel"
              theme={EButtonTheme.darkOutline}
              onPress={close}
              style={styles.button}
            />
            <Button title="Continue" onPress={close} style={styles.button} />
          </View>
        </View>
      </Sheet>
    )}
  </Opener>
);

const rows = Array.from({ length: 200 }, (_, index) => `Row ${index + 1}`);

export const LongContent = () => (
  <Opener title="Open">
    {(isOpen, close, onClosed) => (
      <Sheet isOpen={isOpen} onClose={close} onClosed={onClosed} label="Long" hasHandle>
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
    {(isOpen, close, onClosed) => (
      <Sheet
        isOpen={isOpen}
        onClose={close}
        onClosed={onClosed}
        label="Tokens"
        height={W_HEIGHT - STATUSBAR_HEIGHT - 60}
        header={<SheetHeader title="Tokens" onClose={close} closeButtonSide="left" />}
        withoutScrollView
      >
        <SheetList
          data={rows}
          renderItem={({ item }) => (
            <ItemRow title={item} rightTitle="1.2345" subtitle="NVX" onPressHandler={close} />
          )}
        />
      </Sheet>
    )}
  </Opener>
);

export const Dark = () => (
  <Opener title="Open">
    {(isOpen, close, onClosed) => (
      <Sheet
        isOpen={isOpen}
        onClose={close}
        onClosed={onClosed}
        label="Sort by"
        height={W_HEIGHT - 212}
        header={<SheetHeader title="Sort by" onClose={close} isDark />}
        footer={
          <Button title="Apply" theme={EButtonTheme.light} onPress={close} style={styles.footer} />
        }
        isDark
      >
        <Text style={[styles.content, styles.light]}>Newest first</Text>
      </Sheet>
    )}
  </Opener>
);

export const CenteredCard = () => (
  <Opener title="Open">
    {(isOpen, close, onClosed) => (
      <Card isOpen={isOpen} onClose={close} onClosed={onClosed} label="Derivation path">
        <Text role="heading" style={styles.heading}>
          Choosing Derivation Path
        </Text>
        <Text style={styles.description}>
          Tavro wallets with NVX seed phrases now allow you to choose a derivation path for key
          generation.
        </Text>
        <Button title="Continue" onPress={close} style={styles.single} />
      </Card>
    )}
  </Opener>
);

const styles = StyleSheet.create({
  page: { flex: 1, padding: 20, gap: 10 },
  content: { padding: 20, gap: 10 },
  purchase: {
    padding: 20,
    paddingTop: 40,
    paddingBottom: layoutHelper.getSafeAreaBottomMargin(),
  },
  heading: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.medium,
    textAlign: 'center',
  },
  description: {
    marginTop: 12,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.gray34,
    textAlign: 'center',
  },
  buttons: { flexDirection: 'row', gap: 15, marginTop: 24 },
  button: { flex: 1 },
  single: { marginTop: 24 },
  footer: { margin: 20 },
  text: { fontSize: FontSize.regular, lineHeight: 24 },
  light: { color: Colors.white, fontSize: FontSize.regular },
});
