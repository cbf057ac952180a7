const { readFileSync } = require('node:fs');
const path = require('node:path');

/**
 * Returns the name of every field that `settings` lacks, or that has another type there than in `example`.
 * @param {unknown} example
 * @param {unknown} settings
 * @param {string} [parent] The name of the field whose two values are compared. Without it they are whole files.
 * @returns {string[]}
 */
function missingFields(example, settings, parent = '') {
  const typeOf = (value) =>
    Array.isArray(value) ? 'list' : value === null ? 'null' : typeof value;
  if (typeOf(example) !== typeOf(settings)) return [parent];
  if (typeOf(example) !== 'object') return [];
  return Object.keys(example).flatMap((key) =>
    missingFields(example[key], settings[key], parent ? `${parent}.${key}` : key),
  );
}

/**
 * Reads the settings of a build from settings/<name>.json, where WALLET_SETTINGS gives the name.
 * Throws an error with the names of the fields that are missing, or have another type than in settings/example.json.
 * @returns {{ name: string, file: string, settings: WalletSettings }}
 */
function chosenSettings(name = process.env.WALLET_SETTINGS || 'sandbox') {
  const fileOf = (base) => path.join(__dirname, '..', 'settings', `${base}.json`);
  const read = (base) => JSON.parse(readFileSync(fileOf(base), 'utf8'));
  const settings = read(name);
  const missing = missingFields(read('example'), settings);
  if (missing.length > 0) {
    throw new Error(
      `settings/${name}.json must have these fields, of the same type as in settings/example.json: ${missing.join(', ')}`,
    );
  }
  return { name, file: fileOf(name), settings };
}

module.exports = { missingFields, chosenSettings };
