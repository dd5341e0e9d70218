import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { DorvLogUploader, type LogUploadEvent } from '#/plugins/dorv_log_uploader/dorv_log_uploader';

type UploadListener = (event: LogUploadEvent) => void;

const listeners = new Map<string, UploadListener>();
let unsubscribe = () => {};

const log = (text: string) => Logger.info(`[LogUploader] ${text}`);

/** An upload's outcome is told by events, so a plugin that isn't there ends nothing. */
const ask = (request: Promise<void>) => void request.catch((error) => Logger.error(`[LogUploader] ${error}`));

/** Sends the app's log to the maker when somebody asks for it. */
export const LogUploader = {
  /** The upload under way was ordered by a page or the server, not by the user, who shakes his phone for it. */
  isOrdered: false,

  /** At every start of the home page. `paths` are the log files and folders of the app's parts. */
  async init(paths: readonly string[]) {
    log('init');
    for (const path of paths) await DorvLogUploader.addPath(path);
    const collection = `${settings.hosts.trace}/api/client/diagnosis/log/collection`;
    const uid = String(Dadavav.instance.currentLogonUser?.id ?? null);
    await DorvLogUploader.init(`${collection}/status/query`, `${collection}/result/update`, uid);
    unsubscribe();
    unsubscribe = DorvLogUploader.onEvent((event) => {
      for (const listener of [...listeners.values()]) listener(event);
      if (event.event === 'result') LogUploader.isOrdered = false;
    });
  },

  upload() {
    log('upload');
    LogUploader.isOrdered = true;
    ask(DorvLogUploader.upload());
  },

  /** From now on a shake of the phone uploads the log. */
  registerShake() {
    log('registerShake');
    ask(DorvLogUploader.registerShake());
  },

  unRegisterShake() {
    log('unRegisterShake');
    ask(DorvLogUploader.unRegisterShake());
  },

  confirmFetchResult(url: string) {
    log(`confirmFetchResult: url = ${url}`);
    ask(DorvLogUploader.confirmFetchResult(url));
  },

  registerUploadListener(name: string, listener: UploadListener) {
    log(`registerUploadListener : name =${name}, listener = ${listener.name}`);
    listeners.set(name, listener);
  },

  /** A listener that takes itself away, or another, while an event goes round disturbs nobody. */
  unregisterUploadListener(name: string) {
    log(`unregisterUploadListener : name =${name}`);
    listeners.delete(name);
  },
};
