import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';

const time = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0);

/** Installs what the lock file names, unless it is there. */
export function ensurePackages() {
  if (time('node_modules/.package-lock.json') >= time('package-lock.json')) return;
  console.log('Installing packages …');
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund'], { stdio: ['ignore', 'inherit', 'inherit'] });
  if (status !== 0) process.exit(status ?? 1);
}
