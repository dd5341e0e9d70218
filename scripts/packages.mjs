import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';

/** Names the process that is installing. */
const TURN = '.installing';

const time = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0);
const isInstalled = () => time('node_modules/.package-lock.json') >= time('package-lock.json');

/** Installs what the lock file names, unless it is there. Of several commands started at once one does it for all. */
export function ensurePackages() {
  while (!isInstalled()) {
    if (takeTurn()) install();
    else Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 1000);
  }
}

function install() {
  console.log('Installing packages …');
  // "npm ci" would first take all packages away, also from a server or bundler that runs.
  const { status } = spawnSync('npm', ['install', '--no-audit', '--no-fund'], {
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  rmSync(TURN, { force: true });
  if (status !== 0) process.exit(status ?? 1);
}

function takeTurn() {
  try {
    writeFileSync(TURN, String(process.pid), { flag: 'wx' });
    return true;
  } catch {
    if (!isTaken()) rmSync(TURN, { force: true });
    return false;
  }
}

/** A process that was ended during the installation leaves the file behind. */
function isTaken() {
  try {
    return process.kill(Number(readFileSync(TURN, 'utf8')), 0);
  } catch {
    return false;
  }
}
