// The view of modules/system-menu. A test sends its events.
const { expoModule, isAndroid } = require('../fakes');

if (!isAndroid) {
  expoModule('SystemMenu');
  const { getViewConfig } = expo;
  expo.getViewConfig = (name) =>
    name === 'SystemMenu'
      ? {
          validAttributes: { rows: true },
          directEventTypes: {
            topChoose: { registrationName: 'onChoose' },
            topVisibility: { registrationName: 'onVisibility' },
          },
        }
      : getViewConfig(name);
}
