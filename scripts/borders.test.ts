import { expect, test } from 'vitest';
import { borderViolations } from './borders';

test.each([
  ['src/lib/a.ts', "import { b } from '@/store/b';", 'src/lib must not import src/store'],
  ['src/store/a/a.ts', "import type {\n  B,\n} from '../../hooks/b';", 'must not import src/hooks'],
  ['libs/http/a.ts', "export { b } from '@libs/bridge/b';", 'must not import libs/bridge'],
  ['libs/bridge/a.ts', "const b = await import(\n  '@/types/b'\n);", 'must not import src/types'],
  ['src/navigation/a.ts', "import '../../sandbox/seeds';", 'only tests'],
  ['src/screens/send/a.ts', "import { b } from '../sendNft/b';", 'a flow must not'],
  ['src/hooks/a.ts', "import * as files from 'expo-file-system/legacy';", 'only src/platform'],
  ['src/screens/a/A.tsx', "import { Text, View } from 'react-native';", 'import Text from'],
])('%s must not contain %j', (file, source, rule) => {
  expect(borderViolations(file, source)).toEqual([expect.stringContaining(rule)]);
});

test('a file must be in the folder of a layer', () => {
  expect(borderViolations('src/utils/a.ts', '')).toEqual([expect.stringContaining('not a layer')]);
});

test.each([
  ['src/screens/send/steps/a.ts', "import { b } from '../b';\nimport { c } from '@/store/c';"],
  ['src/platform/a.ts', "import * as files from 'expo-file-system';"],
  ['src/components/A.tsx', "import { type Text, TextInput } from 'react-native';"],
  ['src/lib/a.test.ts', "import { seeds } from '../../sandbox/seeds';"],
])('%s may contain %j', (file, source) => {
  expect(borderViolations(file, source)).toEqual([]);
});
