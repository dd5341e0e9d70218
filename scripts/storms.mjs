// Four apps at once, on networks that break: sandbox/storms/storms.ts.
import { spawnSync } from 'node:child_process';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const [SEED, EVENINGS] = process.argv.slice(2);
const env = { ...process.env, ...(SEED && { SEED }), ...(EVENINGS && { EVENINGS }) };
const vitest = ['node_modules/vitest/vitest.mjs', 'run', '--project', 'storms', '--disable-console-intercept'];
// Several whole apps leave much behind, and load long: half of the time would go to that.
const args = ['--max-semi-space-size=64', ...vitest, '--experimental.fsModuleCache'];
process.exit(spawnSync(process.execPath, args, { stdio: 'inherit', env }).status ?? 1);
