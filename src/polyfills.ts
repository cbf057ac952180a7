// Phones only (see polyfills.web.ts). Loaded before everything else: libraries look for this as they load.
import 'react-native-get-random-values';
import { installLogger } from '@/lib/debug';

installLogger();
