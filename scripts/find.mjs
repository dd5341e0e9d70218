// Looks for faults that no journey covers, on the exported app: `npm run monkey` is e2e/monkey.ts, `npm run silence`
// e2e/silence.ts.
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { ensureBrowser } = await import('./browser.mjs');
if (!ensureBrowser()) process.exit(1);
const { exportPages } = await import('./export.mjs');
const { bundleNode } = await import('./node_bundle.mjs');

const [name] = process.argv.splice(2, 1); // what follows is for the script itself
await exportPages(`node_modules/.cache/${name}/app`);
await import(new URL(`../${await bundleNode(`e2e/${name}.ts`)}`, import.meta.url).href);
