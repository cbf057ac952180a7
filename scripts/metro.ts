import { spawn } from 'node:child_process';
import path from 'node:path';
import { root } from './bundle';

/** Starts Metro's dev server, which updates the open pages at every saved change. Returns its port. */
export function startMetro(port: number, environment: Record<string, string> = {}): number {
  const { CI, ...inherited } = process.env; // With CI set, Metro would not watch the files.
  const cli = path.join(root, 'node_modules/expo/bin/cli');
  const metro = spawn(process.execPath, [cli, 'start', '--port', String(port)], {
    cwd: root,
    env: {
      ...inherited,
      BROWSER: 'none',
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      ...environment,
    },
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  metro.on('exit', (code) => process.exit(code ?? 1));
  process.on('exit', () => metro.kill());
  return port;
}
