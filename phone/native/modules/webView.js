const { turboModule } = require('../fakes');

/** Whether each load that the web view has asked about may start, by the number of the question. */
const decisions = {};
/** What the app has posted to the page. */
const posted = [];

turboModule('RNCWebViewModule', {
  shouldStartLoadWithLockIdentifier(mayStart, lockIdentifier) {
    decisions[lockIdentifier] = mayStart;
  },
});

const { dispatchCommand } = nativeFabricUIManager;
nativeFabricUIManager.dispatchCommand = (view, command, args) => {
  if (view.type === 'RNCWebView' && command === 'postMessage') posted.push(args[0]);
  else dispatchCommand(view, command, args);
};

module.exports = { decisions, posted };
