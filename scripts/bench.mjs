// Measures the exported app against the bare stack, side by side in one run: `npm run bench`.
import { ensureBrowser } from './browser.mjs';
import { ensurePackages } from './packages.mjs';

ensurePackages();
if (!ensureBrowser()) process.exit(1);
const { exportPages } = await import('./export.mjs');
const { bundleNode } = await import('./node_bundle.mjs');

const folder = 'node_modules/.cache/bench';
await exportPages(`${folder}/app`);
await exportPages(`${folder}/empty`, 'scripts/empty_page.tsx');
await import(new URL(`../${await bundleNode('e2e/bench.ts')}`, import.meta.url).href);
process.exit();
