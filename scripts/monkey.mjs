// Several people use the app at random, to find what no journey thought of: e2e/monkey.ts.
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { ensureBrowser } = await import('./browser.mjs');
if (!ensureBrowser()) process.exit(1);
const { exportPages } = await import('./export.mjs');
const { bundleNode } = await import('./node_bundle.mjs');

await exportPages('node_modules/.cache/monkey/app');
await import(new URL(`../${await bundleNode('e2e/monkey.ts')}`, import.meta.url).href);
