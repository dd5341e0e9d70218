// Draws and voices the sample people and the songs anew. Needs Debian's packages ffmpeg and espeak-ng.
import { pathToFileURL } from 'node:url';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { bundleNode } = await import('./node_bundle.mjs');
for (const entry of ['make_songs', 'make_loops'])
  await import(pathToFileURL(await bundleNode(`sandbox/cast/${entry}.ts`)).href);
