import { useState } from 'react';
import { PressArea } from '@/components/UI/PressArea';
import { SwipeRow } from '@/components/UI/SwipeRow';
import { Text } from '@/components/UI/Text';
import { Colors } from '@/theme/theme';

export function List() {
  const [sites, setSites] = useState(['first.example', 'second.example', 'third.example']);
  return sites.map((site) => (
    <SwipeRow
      key={site}
      action={
        <PressArea
          aria-label={`Delete ${site}`}
          onPress={() => setSites(sites.filter((other) => other !== site))}
          style={{
            justifyContent: 'center',
            paddingHorizontal: 24,
            backgroundColor: Colors.cinnabar,
          }}
        >
          <Text style={{ color: Colors.white }}>Delete</Text>
        </PressArea>
      }
    >
      {(open) => (
        <PressArea onPress={open} style={{ padding: 20, backgroundColor: Colors.white }}>
          <Text>{site}</Text>
        </PressArea>
      )}
    </SwipeRow>
  ));
}
