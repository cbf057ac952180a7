import { readdirSync } from 'node:fs';
import path from 'node:path';

/** A measured value, with a reference value from the same run. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  reference: { name: string; value: number };
}

const round = (value: number) => value.toFixed(value < 10 ? 1 : 0);

/** Runs the measurements that are named on the command line, or all of scripts/bench. */
async function bench() {
  const folder = path.join(__dirname, 'bench');
  const named = process.argv.slice(2).map((name) => `${name}.figure.ts`);
  const all = readdirSync(folder).filter((name) => name.endsWith('.figure.ts'));
  for (const file of named.length > 0 ? named : all) {
    try {
      const { default: measure } = require(path.join(folder, file));
      const { name, value, unit, reference }: Figure = await measure();
      const ratio = (value / reference.value).toFixed(2);
      console.log(`${name}: ${round(value)} ${unit}`);
      console.log(`  ${reference.name}: ${round(reference.value)} ${unit}; ratio ${ratio}\n`);
    } catch (error) {
      console.log(`${file} could not be measured: ${error}\n`);
    }
  }
}

bench();
