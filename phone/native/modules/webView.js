const { turboModule } = require('../fakes');

/** The app's decisions on whether a page may load, by the identifier of the web view's request. */
const decisions = {};
/** The scripts that the app has injected into the page. */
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
