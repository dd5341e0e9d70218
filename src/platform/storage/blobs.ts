import { ownPrefix } from '#/platform/own';

/** The browser's files: one Blob under each path. What a change does, it does as a whole. */
export interface Blobs {
  get(path: string): Promise<Blob | undefined>;
  /** The paths that begin so, in order. */
  paths(start: string): Promise<string[]>;
  /** Keeps the new Blobs and removes the paths without one. */
  change(changes: Map<string, Blob | undefined>): Promise<void>;
}

/** What is stored of a Blob: Safari's private windows refuse the Blob itself. */
interface Kept {
  type: string;
  bytes: ArrayBuffer;
}

const STORE = 'files';
let opening: Promise<IDBDatabase> | undefined;

function open(): Promise<IDBDatabase> {
  opening ??= new Promise((done, fail) => {
    const request = indexedDB.open(`${ownPrefix}files`, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => done(request.result);
    request.onerror = () => fail(request.error);
  });
  return opening;
}

async function within<T>(mode: IDBTransactionMode, work: (store: IDBObjectStore) => IDBRequest<T> | undefined) {
  const transaction = (await open()).transaction(STORE, mode);
  const request = work(transaction.objectStore(STORE));
  return new Promise<T | undefined>((done, fail) => {
    transaction.oncomplete = () => done(request?.result);
    transaction.onabort = () => fail(transaction.error);
  });
}

export const blobs: Blobs = {
  async get(path) {
    const kept = await within<Kept | Blob | undefined>('readonly', (store) => store.get(path));
    if (!kept || kept instanceof Blob) return kept; // earlier versions stored Blobs
    return new Blob([kept.bytes], { type: kept.type });
  },
  async paths(start) {
    const range = IDBKeyRange.bound(start, `${start}\uffff`);
    return (await within('readonly', (store) => store.getAllKeys(range))) as string[];
  },
  async change(changes) {
    const all = new Map<string, Kept | undefined>();
    for (const [path, blob] of changes) all.set(path, blob && { type: blob.type, bytes: await blob.arrayBuffer() });
    await within('readwrite', (store) => {
      for (const [path, kept] of all) {
        if (kept) store.put(kept, path);
        else store.delete(path);
      }
      return undefined;
    });
  },
};
