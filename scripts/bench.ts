import { readdirSync } from 'node:fs';
import path from 'node:path';

/** A measured value, and another one from the same run for comparison. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
  beside: { name: string; value: number };
}

const round = (value: number) => value.toFixed(value < 10 ? 1 : 0);

/** Prints the named figures of scripts/bench, or all of them. No figure fails a build. */
async function bench() {
  const folder = path.join(__dirname, 'bench');
  const named = process.argv.slice(2).map((name) => `${name}.figure.ts`);
  const all = readdirSync(folder).filter((name) => name.endsWith('.figure.ts'));
  for (const file of named.length > 0 ? named : all) {
    try {
      const { default: measure } = require(path.join(folder, file));
      const { name, value, unit, beside }: Figure = await measure();
      const ratio = (value / beside.value).toFixed(2);
      console.log(`${name}: ${round(value)} ${unit}`);
      console.log(`  ${beside.name}: ${round(beside.value)} ${unit}; ratio ${ratio}\n`);
    } catch (error) {
      console.log(`${file} could not be measured: ${error}\n`);
    }
  }
}

bench();
