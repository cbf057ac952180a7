// Phones lack `crypto.getRandomValues`, which libraries look for while they are loading. So index.ts
// imports this file first. Browsers have the function, and load polyfills.web.ts instead.
import 'react-native-get-random-values';
import { installLogger } from '@/lib/debug';

installLogger();
