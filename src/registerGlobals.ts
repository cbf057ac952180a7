import { installLogger } from '@/services/debug';

// The entry loads this before the app: modules may log while they load.
installLogger();
