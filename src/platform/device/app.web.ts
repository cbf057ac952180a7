/*
 * Takes the version from app.json and passes exit and settings calls to the simulated phone, if
 * there is one.
 */
import { expo } from '../../../app.json';
import { simulatedPhone } from '../simulatedPhone';

export const appVersion = simulatedPhone ? `${expo.version} (1)` : expo.version;

export const exitApp = (): void => simulatedPhone?.exitApp();

export const openAppSettings = async (): Promise<void> => simulatedPhone?.openSettings();

export const isIosAppOnMac = (): boolean => false;
