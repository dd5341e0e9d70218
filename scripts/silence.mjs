// What pages say while no answer comes, and whether they recover by themselves: e2e/silence.ts.
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { ensureBrowser } = await import('./browser.mjs');
if (!ensureBrowser()) process.exit(1);
const { exportPages } = await import('./export.mjs');
const { bundleNode } = await import('./node_bundle.mjs');

await exportPages('node_modules/.cache/silence/app');
await import(new URL(`../${await bundleNode('e2e/silence.ts')}`, import.meta.url).href);
