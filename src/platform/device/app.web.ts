import { expo } from '../../../app.json';
import { simulated } from '../simulated';

export const appVersion = simulated ? `${expo.version} (1)` : expo.version;

export const exitApp = (): void => simulated?.exitApp();

export const openAppSettings = async (): Promise<void> => simulated?.openSettings();

export const isIosAppOnMac = (): boolean => false;
