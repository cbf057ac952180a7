const { readFileSync } = require('node:fs');
const path = require('node:path');

/**
 * Names every field of `example` that `settings` lacks or holds in another form.
 * @param {unknown} example
 * @param {unknown} settings
 * @param {string} [at]
 * @returns {string[]}
 */
function missingFields(example, settings, at = '') {
  const kind = (value) => (Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value);
  if (kind(example) !== kind(settings)) return [at];
  if (kind(example) !== 'object') return [];
  return Object.keys(example).flatMap((key) =>
    missingFields(example[key], settings[key], at ? `${at}.${key}` : key),
  );
}

/**
 * The settings of a build: settings/<name>.json, where WALLET_SETTINGS gives the name.
 * Throws and names the fields if one of settings/example.json is missing.
 * @returns {{ name: string, file: string, settings: WalletSettings }}
 */
function chosenSettings(name = process.env.WALLET_SETTINGS || 'sandbox') {
  const fileOf = (base) => path.join(__dirname, '..', 'settings', `${base}.json`);
  const read = (base) => JSON.parse(readFileSync(fileOf(base), 'utf8'));
  const settings = read(name);
  const missing = missingFields(read('example'), settings);
  if (missing.length > 0) {
    throw new Error(
      `settings/${name}.json lacks ${missing.join(', ')} (see settings/example.json)`,
    );
  }
  return { name, file: fileOf(name), settings };
}

module.exports = { missingFields, chosenSettings };
