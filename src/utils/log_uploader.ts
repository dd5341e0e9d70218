import { Logger } from '#/base/logger';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { DorvLogUploader, type LogUploadEvent } from '#/plugins/dorv_log_uploader/dorv_log_uploader';

type UploadListener = (event: LogUploadEvent) => void;

const listeners = new Map<string, UploadListener>();
let unsubscribe = () => {};

const log = (text: string) => Logger.info(`[LogUploader] ${text}`);

/** The outcome of an upload comes as an event: a failed call is only logged. */
const ask = (request: Promise<void>) => void request.catch((error) => Logger.error(`[LogUploader] ${error}`));

/** Uploads the app's log when the server, a web page or the user asks for it. */
export const LogUploader = {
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
    });
  },

  upload() {
    log('upload');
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

  /** Listeners may do this while they are being called. */
  unregisterUploadListener(name: string) {
    log(`unregisterUploadListener : name =${name}`);
    listeners.delete(name);
  },
};
