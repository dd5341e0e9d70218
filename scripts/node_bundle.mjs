import { mkdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { build, context } from 'esbuild';

/**
 * Node 20 can't run TypeScript with "#/" imports: this makes one file of them and gives its path.
 * With `onBuilt` it goes on watching and calls it after every build that made something new.
 */
export async function bundleNode(entry, { onBuilt } = {}) {
  const folder = 'node_modules/.cache/node';
  mkdirSync(folder, { recursive: true });
  const outfile = `${folder}/${basename(entry, '.ts')}-${process.env.PORT ?? 0}.mjs`;
  const options = {
    entryPoints: [entry],
    outfile,
    bundle: true,
    platform: 'node',
    format: 'esm',
    target: 'node20',
    packages: 'external',
    sourcemap: 'inline',
    logLevel: 'warning',
    alias: { '#': './src' },
    resolveExtensions: ['.web.ts', '.ts', '.tsx', '.js', '.json'],
    define: { __DEV__: 'true' },
  };
  if (!onBuilt) {
    await build(options);
    return outfile;
  }
  let before;
  const told = {
    name: 'told',
    setup: (b) =>
      b.onEnd(({ errors }) => {
        const built = errors.length ? before : readFileSync(outfile, 'utf8');
        if (built !== before) onBuilt(outfile);
        before = built;
      }),
  };
  await (await context({ ...options, plugins: [told] })).watch();
  return outfile;
}
