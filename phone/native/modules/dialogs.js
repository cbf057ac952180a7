// The system's dialogs and its share sheet.
const { isAndroid, turboModule } = require('../fakes');
const { isInBackground } = require('./appState');

/** The function that each button of the open dialog calls, by the button's text. */
let buttons = {};
/** The messages that the share sheet has received. */
const shared = [];

function open({ title, message }, buttonEntries) {
  buttons = Object.fromEntries(buttonEntries);
  host.report(`A dialog has opened: ${title}. ${message}`);
}

if (isAndroid) {
  const keys = ['buttonPositive', 'buttonNegative', 'buttonNeutral'];
  turboModule('DialogManagerAndroid', {
    buttonClicked: 'buttonClicked',
    ...Object.fromEntries(keys.map((key) => [key, key])),
    showAlert(dialog, _onError, onAction) {
      // Android never shows a dialog that was opened in the background.
      if (isInBackground()) return;
      open(
        dialog,
        keys.map((key) => [dialog[key], () => onAction('buttonClicked', key)]),
      );
    },
  });
  turboModule('ShareModule', {
    async share({ message }) {
      shared.push(message);
      return { action: 'sharedAction' };
    },
  });
} else {
  turboModule('AlertManager', {
    alertWithArgs: (dialog, onAction) =>
      open(
        dialog,
        dialog.buttons.flatMap(Object.entries).map(([id, text]) => [text, () => onAction(id, '')]),
      ),
  });
  turboModule('ActionSheetManager', {
    showShareActionSheetWithOptions({ message }, _onError, onEnd) {
      shared.push(message);
      onEnd(true, null);
    },
  });
}

module.exports = {
  shared,
  choose(text) {
    if (!buttons[text]) throw new Error(`No button "${text}" in a dialog`);
    host.withCrashReport(buttons[text])();
  },
};
