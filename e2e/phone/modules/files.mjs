import { createHash } from 'node:crypto';
import fs from 'node:fs';
import { dirname } from 'node:path';
import { bytes, error } from '../engine.mjs';
import { provideExpo } from '../native.mjs';

/** expo-file-system, after FileSystemPath.kt and FileSystemFile.kt, on a disk of the phone's own. */
const disk = process.env.DISK;
export const folders = { documents: `${disk}/files`, cache: `${disk}/cache` };
for (const folder of Object.values(folders)) fs.mkdirSync(folder, { recursive: true });

export const pathOf = (address) => decodeURIComponent(String(address?.uri ?? address).replace(/^file:\/\//, ''));
const about = (address) => fs.statSync(pathOf(address), { throwIfNoEntry: false });
const md5 = (address) =>
  createHash('md5')
    .update(fs.readFileSync(pathOf(address)))
    .digest('hex');

/** The system's words for what goes wrong with files. */
function tried(work) {
  try {
    return work();
  } catch ({ message, code }) {
    throw error(message, code);
  }
}

function place(from, to, overwrite, how) {
  const [source, target] = [pathOf(from), pathOf(to)];
  if (fs.existsSync(target) && !overwrite) throw error(`The destination ${target} already exists`);
  tried(() => how(source, target));
}

class Path {
  begin(address) {
    Object.defineProperty(this, 'address', { value: String(address?.uri ?? address), writable: true });
  }
  get uri() {
    return this.address;
  }
  delete() {
    tried(() => fs.rmSync(pathOf(this), { recursive: true }));
  }
  async move(to, { overwrite } = {}) {
    place(this, to, overwrite, fs.renameSync);
    this.address = to.uri;
  }
  async copy(to, { overwrite } = {}) {
    place(this, to, overwrite, fs.copyFileSync);
  }
}

/** Copies the members of `Path`: `provideExpo` reads only a class's own ones. */
const withPath = (Class) => {
  const own = Object.getOwnPropertyDescriptors(Path.prototype);
  for (const [name, value] of Object.entries(own))
    if (name !== 'constructor') Object.defineProperty(Class.prototype, name, value);
  return Class;
};

class FileSystemFile {
  create({ intermediates, overwrite } = {}) {
    if (this.exists && !overwrite) throw error('it already exists');
    if (intermediates) fs.mkdirSync(dirname(pathOf(this)), { recursive: true });
    tried(() => fs.writeFileSync(pathOf(this), ''));
  }
  write(content) {
    tried(() => fs.writeFileSync(pathOf(this), typeof content === 'string' ? content : Buffer.from(content)));
  }
  async text() {
    return tried(() => fs.readFileSync(pathOf(this), 'utf8'));
  }
  async bytes() {
    return bytes(tried(() => fs.readFileSync(pathOf(this))));
  }
  info(options) {
    const { size } = about(this) ?? {};
    return { exists: this.exists, uri: this.uri, size, md5: options?.md5 && this.exists ? md5(this) : undefined };
  }
  get exists() {
    return !!about(this)?.isFile();
  }
  get size() {
    return about(this)?.size ?? null;
  }
  get md5() {
    return this.exists ? md5(this) : null;
  }
}

class FileSystemDirectory {
  create({ intermediates, idempotent } = {}) {
    if (this.exists && !idempotent) throw error('it already exists');
    tried(() => fs.mkdirSync(pathOf(this), { recursive: intermediates }));
  }
  listAsRecords() {
    const entries = tried(() => fs.readdirSync(pathOf(this), { withFileTypes: true }));
    const root = this.uri.replace(/\/$/, '');
    return entries.map((entry) => ({
      isDirectory: entry.isDirectory(),
      uri: `${root}/${encodeURIComponent(entry.name)}`,
    }));
  }
  get exists() {
    return !!about(this)?.isDirectory();
  }
}

provideExpo('FileSystem', {
  constants: {
    documentDirectory: `file://${folders.documents}/`,
    cacheDirectory: `file://${folders.cache}/`,
    bundleDirectory: 'asset://',
  },
  classes: { FileSystemFile: withPath(FileSystemFile), FileSystemDirectory: withPath(FileSystemDirectory) },
  info: (address) => ({ exists: !!about(address), isDirectory: about(address)?.isDirectory() ?? null }),
  async downloadFileAsync(address, to) {
    const answer = await fetch(address).catch(({ message }) => {
      throw error(`Unable to download: ${message}`);
    });
    if (!answer.ok) throw error(`Unable to download: ${answer.status}`);
    fs.writeFileSync(pathOf(to), Buffer.from(await answer.arrayBuffer()));
    return to.uri;
  },
});

/** expo-asset: what the bundler put beside the app. */
provideExpo('ExpoAsset', {
  async downloadAsync(_address, hash, type) {
    const file = `${folders.cache}/ExponentAsset-${hash}.${type}`;
    if (!fs.existsSync(file)) fs.copyFileSync(`${process.env.BUILD}/app/assets/${hash}`, file);
    return `file://${file}`;
  },
});
