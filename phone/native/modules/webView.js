const { turboModule } = require('../fakes');

/** Whether each load that the web view has asked about may start, by the number of the question. */
const decisions = {};
/** The scripts that the app has had run in the page, whichever it shows. */
const scripts = [];

turboModule('RNCWebViewModule', {
  shouldStartLoadWithLockIdentifier(mayStart, lockIdentifier) {
    decisions[lockIdentifier] = mayStart;
  },
});

const { dispatchCommand } = nativeFabricUIManager;
nativeFabricUIManager.dispatchCommand = (view, command, args) => {
  if (view.type !== 'RNCWebView') return dispatchCommand(view, command, args);
  if (command === 'injectJavaScript') scripts.push(args[0]);
  if (command === 'postMessage') {
    const event = JSON.stringify({ data: args[0] });
    scripts.push(`window.dispatchEvent(new MessageEvent('message', ${event}));`);
  }
};

module.exports = { decisions, scripts };
