/** `?as=NAME` in the address gives this window a user of its own, with a separate login and storage. */
export const ownName = new URLSearchParams(globalThis.location?.search).get('as') ?? '';

/** The prefix of all that this window stores. */
export const ownPrefix = ownName && `as-${ownName}/`;

let owned: Promise<void> | undefined;

/**
 * Waits until the databases belong to this window. One window at a time has them: a newer one of the same name
 * takes them over, and this one leaves the app for a page that offers to take them back.
 */
export function ownStore(): Promise<void> {
  owned ??= new Promise((done) => {
    useOwnWorker();
    const holdForever = () => {
      done();
      return new Promise<never>(() => {});
    };
    navigator.locks.request(`${ownPrefix}store`, { steal: true }, holdForever).catch(leave);
  });
  return owned;
}

function leave() {
  sessionStorage.setItem('left', location.href);
  location.replace('/elsewhere.html');
}

/** expo-sqlite keeps one fixed folder in the browser. `own-store.js` starts its worker in a folder of this window's. */
function useOwnWorker() {
  const PlainWorker = globalThis.Worker;
  globalThis.Worker = class extends PlainWorker {
    constructor(address: string | URL, options?: WorkerOptions) {
      const worker = new URL(address, location.href).href;
      const isStore = /\/web\/worker[.-]/.test(worker); // as Metro names it in development and in an export
      super(isStore ? `/own-store.js?${new URLSearchParams({ as: ownName, worker })}` : address, options);
    }
  };
}
