import { Directory, File, Paths } from 'expo-file-system';
import { pathOf, uriOf } from './file_uri';
import { safe } from './safe_path';

export interface DownloadOptions {
  onProgress?: (received: number, total: number) => void;
  signal?: AbortSignal;
}

/**
 * The app's files by their paths. A file is written as a whole or not at all, together with the folders that it
 * needs. Reading one that isn't there fails.
 */
export interface Files {
  /** Folder of what the app keeps. */
  readonly documents: string;
  /** Folder of what the system may clear away. */
  readonly cache: string;

  exists(path: string): Promise<boolean>;
  size(path: string): Promise<number>;
  md5(path: string): Promise<string>;
  read(path: string): Promise<Uint8Array>;
  readText(path: string): Promise<string>;
  write(path: string, content: string | Uint8Array): Promise<void>;
  /** Takes in a file at an address that a library or the system gave: a recording, a picked picture. */
  take(address: string, path: string): Promise<void>;
  download(url: string, path: string, options?: DownloadOptions): Promise<void>;
  move(from: string, to: string): Promise<void>;
  /** Removes a file, or a folder with all in it, if it is there. */
  remove(path: string): Promise<void>;

  makeFolder(path: string): Promise<void>;
  /** The names in a folder. */
  list(folder: string): Promise<string[]>;

  /** The address under which a view or player finds the file. */
  address(path: string): Promise<string>;
  /** What a form takes to upload the file. */
  formPart(path: string): Promise<Blob>;
}

const fileAt = (path: string) => new File(uriOf(safe(path)));
const folderAt = (path: string) => new Directory(uriOf(safe(path)));

/** Fills a file beside `path` and puts it in place once it is whole. */
async function whole(path: string, fill: (part: File) => unknown) {
  const part = fileAt(`${path}.part`);
  part.parentDirectory.create({ intermediates: true, idempotent: true });
  try {
    await fill(part);
    await part.move(fileAt(path), { overwrite: true });
  } catch (error) {
    if (part.exists) part.delete();
    throw error;
  }
}

export const files: Files = {
  documents: pathOf(Paths.document.uri),
  cache: pathOf(Paths.cache.uri),

  exists: async (path) => Paths.info(uriOf(safe(path))).exists,
  size: async (path) => fileAt(path).size,
  async md5(path) {
    const { md5 } = fileAt(path).info({ md5: true });
    if (!md5) throw new Error(`There is no file at ${path}`);
    return md5;
  },
  read: (path) => fileAt(path).bytes(),
  readText: (path) => fileAt(path).text(),
  write: (path, content) => whole(path, (part) => part.write(content)),
  take: (address, path) => whole(path, (part) => new File(address).copy(part, { overwrite: true })),
  download: (url, path, { onProgress, signal } = {}) =>
    whole(path, (part) =>
      File.downloadFileAsync(url, part, {
        idempotent: true,
        signal,
        onProgress: ({ bytesWritten, totalBytes }) => onProgress?.(bytesWritten, totalBytes),
      }),
    ),
  async move(from, to) {
    if (from === to) return; // it would remove the target first
    const target = fileAt(to);
    target.parentDirectory.create({ intermediates: true, idempotent: true });
    await fileAt(from).move(target, { overwrite: true });
  },
  async remove(path) {
    const { exists, isDirectory } = Paths.info(uriOf(safe(path)));
    if (exists) (isDirectory ? folderAt(path) : fileAt(path)).delete();
  },

  makeFolder: async (path) => folderAt(path).create({ intermediates: true, idempotent: true }),
  list: async (folder) =>
    folderAt(folder)
      .list()
      .map((entry) => entry.name),

  address: async (path) => uriOf(safe(path)),
  async formPart(path) {
    const { uri, name, type } = fileAt(path);
    return { uri, name, type } as unknown as Blob; // what React Native's FormData takes
  },
};
