// The app as phones run it, without a phone: e2e/phone/README.md. `npm run phone chats` takes one file of journeys.
import { spawnSync } from 'node:child_process';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const [file = ''] = process.argv.slice(2);
const steps = [
  ['scripts/phone_build.mjs'],
  ['node_modules/vitest/vitest.mjs', 'run', '--project', 'journeys', `e2e/phone/${file}`],
];
for (const step of steps) {
  const { status } = spawnSync(process.execPath, step, { stdio: 'inherit' });
  if (status !== 0) process.exit(1);
}
