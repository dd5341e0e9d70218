import { settings } from '#/config/settings';
import { EventChannel, MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('dorv_log_uploader');
const events = new EventChannel('dorv_log_uploader_url');

export interface LogUploadEvent {
  event: 'start' | 'progress' | 'result' | (string & {});
  /** With "result": the address of the uploaded log. Empty after a failure. */
  url?: string;
}

/** Uploads the app's log. Events tell the outcome. */
export const DorvLogUploader = {
  init: (queryStatusUrl: string, updateResultUrl: string, uid: string) =>
    channel.invoke('init', {
      bizName: 'tesmar',
      tokenUrl: `${settings.hosts.upload}/api/upload/token`,
      queryStatusUrl,
      updateResultUrl,
      uid,
    }),
  addPath: (path: string) => channel.invoke('addPath', path),
  upload: () => channel.invoke('upload'),
  registerShake: () => channel.invoke('registerShake'),
  unRegisterShake: () => channel.invoke('unRegisterShake'),
  confirmFetchResult: (url: string) => channel.invoke('confirmFetchResult', { effectUrl: url }),
  onEvent: (listener: (event: LogUploadEvent) => void) => events.listen((event) => listener(event as LogUploadEvent)),
};
