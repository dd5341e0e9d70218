// Draws and voices the people of the sample rooms anew. Needs the packages ffmpeg and espeak-ng of Debian.
import { pathToFileURL } from 'node:url';
import { ensurePackages } from './packages.mjs';

ensurePackages();
const { bundleNode } = await import('./node_bundle.mjs');
await import(pathToFileURL(await bundleNode('sandbox/cast/make_loops.ts')).href);
