// Phones only (see polyfills.web.ts). Loaded before everything else: libraries look for these as they load.
import 'react-native-get-random-values';
