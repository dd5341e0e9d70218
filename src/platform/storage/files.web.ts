import { md5Hex } from '#/base/crypto';
import { blobs } from './blobs';
import type { DownloadOptions, Files } from './files';
import { safe } from './safe_path';

/** Addresses given out so far. They hold until their file changes. */
const addresses = new Map<string, string>();

async function blobAt(path: string): Promise<Blob> {
  const blob = await blobs.get(safe(path));
  if (!blob) throw new Error(`There is no file at ${path}`);
  return blob;
}

async function change(...changes: (readonly [path: string, blob: Blob | undefined])[]) {
  await blobs.change(new Map(changes.map(([path, blob]) => [safe(path), blob])));
  for (const [path] of changes) {
    URL.revokeObjectURL(addresses.get(path) ?? '');
    addresses.delete(path);
  }
}

/** A folder is there for its own sake only as an empty Blob under its path and a "/". */
const inside = (folder: string) => blobs.paths(`${safe(folder)}/`);

export const files: Files = {
  documents: '/documents',
  cache: '/cache',

  exists: async (path) => (await blobs.paths(safe(path))).some((one) => one === path || one.startsWith(`${path}/`)),
  size: async (path) => (await blobAt(path)).size,
  md5: async (path) => md5Hex(await files.read(path)),
  read: async (path) => new Uint8Array(await (await blobAt(path)).arrayBuffer()),
  readText: async (path) => (await blobAt(path)).text(),
  write: (path, content) => change([path, new Blob([content as BlobPart])]),
  take: async (address, path) => change([path, await (await fetch(address)).blob()]),
  download: async (url, path, options) => change([path, await fetched(url, options)]),
  move: async (from, to) => change([from, undefined], [to, await blobAt(from)]),
  remove: async (path) => change([path, undefined], ...(await inside(path)).map((one) => [one, undefined] as const)),

  makeFolder: (path) => change([`${path}/`, new Blob()]),
  async list(folder) {
    const names = (await inside(folder)).map((path) => path.slice(folder.length + 1).split('/')[0] ?? '');
    return [...new Set(names)].filter(Boolean);
  },

  async address(path) {
    const address = addresses.get(path) ?? URL.createObjectURL(await blobAt(path));
    addresses.set(path, address);
    return address;
  },
  formPart: async (path) => new File([await blobAt(path)], path.slice(path.lastIndexOf('/') + 1)),
};

async function fetched(url: string, { onProgress, signal }: DownloadOptions = {}): Promise<Blob> {
  const answer = await fetch(url, { signal });
  if (!answer.ok || !answer.body) throw new Error(`${url} answered ${answer.status}`);
  const total = Number(answer.headers.get('content-length') ?? -1);
  let received = 0;
  const counted = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, rest) {
      received += chunk.length;
      onProgress?.(received, total);
      rest.enqueue(chunk);
    },
  });
  const { headers } = answer;
  return new Response(answer.body.pipeThrough(counted), { headers }).blob();
}
