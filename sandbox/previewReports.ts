/**
 * With these keys the simulated phones record the calls for push, attribution and crash reports. They
 * are not in settings/sandbox.json, because a real phone's build would then contain the vendors'
 * packages.
 */
export const previewReports: WalletSettings['reports'] = {
  pushAccount: 'preview',
  pushToken: 'preview',
  attributionKey: 'preview',
  attributionAppId: '1',
  crashToken: 'preview',
};
