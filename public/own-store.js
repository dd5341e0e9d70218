// Runs expo-sqlite's worker in a folder of its own for each name. Started by src/platform/own.web.ts.
const { as, worker } = Object.fromEntries(new URLSearchParams(location.search));

const getRoot = StorageManager.prototype.getDirectory;
StorageManager.prototype.getDirectory = async function () {
  const root = await getRoot.call(this).catch(() => new MemoryFolder()); // private windows have no folder
  const own = as ? await root.getDirectoryHandle(`as-${encodeURIComponent(as)}`, { create: true }) : root;
  await makeRoom(await own.getDirectoryHandle('expo-sqlite', { create: true }));
  return own;
};

/** Lasts as long as the window. It has what the engine uses of a folder. */
class MemoryFolder extends Map {
  getDirectoryHandle = () => this;
  getFileHandle(name) {
    if (!this.has(name)) this.set(name, new MemoryFile());
    return this.get(name);
  }
}

class MemoryFile {
  kind = 'file';
  #bytes = new Uint8Array();
  createSyncAccessHandle = () => this;
  getSize = () => this.#bytes.length;
  read(into, { at }) {
    const part = this.#bytes.subarray(at, at + into.byteLength);
    new Uint8Array(into.buffer, into.byteOffset).set(part);
    return part.length;
  }
  write({ buffer, byteOffset, byteLength }, { at }) {
    if (this.getSize() < at + byteLength) this.truncate(at + byteLength);
    this.#bytes.set(new Uint8Array(buffer, byteOffset, byteLength), at);
    return byteLength;
  }
  truncate(size) {
    const kept = this.#bytes.subarray(0, size);
    this.#bytes = new Uint8Array(size);
    this.#bytes.set(kept);
  }
  flush() {}
  close() {}
}

/** Every database and journal takes one of the files that are there at the start. Of itself the engine makes six. */
async function makeRoom(folder) {
  const there = new Set();
  for await (const name of folder.keys()) there.add(name);
  const missing = Array.from({ length: 12 }, (_, i) => `room-${i}`).filter((name) => !there.has(name));
  const free = new Uint32Array([0xfecc5f80, 0xaccec037]); // how the engine marks a file that is free
  const make = async (name) => {
    const file = await (await folder.getFileHandle(name, { create: true })).createSyncAccessHandle();
    file.write(free, { at: 516 });
    file.close();
  };
  await Promise.all(missing.map(make));
}

// A window that had this store until now lets go of its files within moments, on a busy machine within half a minute: wait for them.
const open = FileSystemFileHandle.prototype.createSyncAccessHandle;
FileSystemFileHandle.prototype.createSyncAccessHandle = async function (...options) {
  for (let tries = 1; ; tries++) {
    try {
      return await open.apply(this, options);
    } catch (error) {
      if (error.name !== 'NoModificationAllowedError' || tries === 600) throw error;
      await new Promise((done) => setTimeout(done, 50));
    }
  }
};

/** A busy bundler may refuse the engine. Then each question tries to load it again: none may be left without an answer. */
function start(event) {
  try {
    importScripts(worker); // from here on it listens itself
  } catch (error) {
    self.onmessage = start;
    if (event) postMessage({ id: event.data.id, error: String(error) });
    return;
  }
  if (event) self.onmessage(event);
}
start();
