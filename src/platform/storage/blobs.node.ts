import type { Blobs } from './blobs';

export const kept = new Map<string, Blob>();

export const blobs: Blobs = {
  get: async (path) => kept.get(path),
  paths: async (start) => [...kept.keys()].filter((path) => path.startsWith(start)).sort(),
  async change(changes) {
    for (const [path, blob] of changes) {
      if (blob) kept.set(path, blob);
      else kept.delete(path);
    }
  },
};
