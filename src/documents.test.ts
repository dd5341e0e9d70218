import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const folders = ['src', 'sandbox', 'e2e', 'scripts', 'art', 'modules'];
const within = (folder: string) => readdirSync(folder, { recursive: true }).map((path) => `/${folder}/${path}`);
const paths = [...readdirSync('.').map((path) => `/${path}`), ...folders.flatMap(within)];
const read = (path: string) => readFileSync(`.${path}`, 'utf8');

/** Files and folders are called by the end of their path. */
const find = (name: string) => paths.find((path) => path.endsWith(`/${name.replace(/\/$/, '')}`));
/** What commands leave behind isn't there from the start. */
const isPath = (name: string) =>
  !name.startsWith('node_modules/') && /^\w[\w./-]*$/.test(name) && /\/|\.(tsx?|json|grit|md)$/.test(name);
/** They stand for any file. */
const isExample = (name: string) => name.startsWith('x.');

test.each(['README.md', 'ARCHITECTURE.md'])('what %s names exists', (document) => {
  const text = read(`/${document}`);
  const inTree = [...text.matchAll(/^ *([\w/]+\/|\w+\.tsx?) {2,}/gm)];
  const inWords = [...text.replace(/```.*?```/gs, '').matchAll(/`([^`]+)`/g)];
  const names = [...inTree, ...inWords].map(([, name = '']) => name);
  expect(names.filter((name) => isPath(name) && !isExample(name) && !find(name))).toEqual([]);

  const code = paths
    .filter((path) => /^\/(src|sandbox)\/.*(?<!\.test)\.tsx?$/.test(path))
    .map(read)
    .join();
  expect(names.filter((name) => /^\w+$/.test(name) && !code.includes(name))).toEqual([]);

  const placed = [...text.matchAll(/`(\w+)` in `([\w/]+\.tsx?)`/g)];
  const lost = placed.filter(([, name = '', file = '']) => !read(find(file) ?? '').includes(name));
  expect(lost.map(([all]) => all)).toEqual([]);
});
