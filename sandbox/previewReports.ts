/**
 * Keys that switch on the simulated phone's stand-ins for push, attribution and crash reports. They are
 * not in settings/sandbox.json, where they would make a real phone's build link the vendors' packages.
 */
export const previewReports: WalletSettings['reports'] = {
  pushAccount: 'preview',
  pushToken: 'preview',
  attributionKey: 'preview',
  attributionAppId: '1',
  crashToken: 'preview',
};
