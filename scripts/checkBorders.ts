import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { borderViolations } from './borders';

const root = path.join(__dirname, '..');

const violations = ['libs', 'src']
  .flatMap((folder) =>
    readdirSync(path.join(root, folder), { recursive: true, encoding: 'utf8' }).map(
      (name) => `${folder}/${name.replaceAll(path.sep, '/')}`,
    ),
  )
  .filter((file) => /\.tsx?$/.test(file))
  .flatMap((file) => borderViolations(file, readFileSync(path.join(root, file), 'utf8')));

for (const violation of violations) console.error(violation);
process.exitCode = violations.length > 0 ? 1 : 0;
