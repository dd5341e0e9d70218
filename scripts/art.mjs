// Draws the app's pictures, animations and icons anew from what stands in art/, with names ("npm run art gift_box …")
// only those and what isn't there yet. "effects NAME …" draws those of gifts,
// "effects sheet NAME …" twelve moments of each beside one another, in node_modules/.cache/effects.
import { pathToFileURL } from 'node:url';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { bundleNode } = await import('./node_bundle.mjs');
const entry = process.argv[2] === 'effects' ? 'art/effects/build.ts' : 'art/build.ts';
await import(pathToFileURL(await bundleNode(entry)).href);
