// Draws the app's pictures, animations and icons anew from what stands in art/.
import { pathToFileURL } from 'node:url';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { bundleNode } = await import('./node_bundle.mjs');
await import(pathToFileURL(await bundleNode('art/build.ts')).href);
