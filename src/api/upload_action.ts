import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import { encrypt } from '#/utils/encrypt';
import { Fetcher, type Uploaded } from './fetcher';
import { post, repeated } from './request';

const { apiBase } = Fetcher;

export const uploadImageAction = {
  /** Gives the address of the uploaded picture, empty after a failure. */
  async uploadImage(path: string): Promise<string> {
    const answer = await repeated(() =>
      hostPlatform() === 'android'
        ? apiBase.uploadWithType('png', path, 'avatar')
        : apiBase.upload('/upload/image', path),
    );
    return answer.readOr('', ({ url = '' }) => url);
  },
};

export const uploadVoiceAction = {
  /** `url` is empty after a failure, `etag` also if the stored copy differs from the file. */
  async uploadVoice(path: string, md5: string): Promise<Required<Uploaded>> {
    const answer = await repeated(() =>
      hostPlatform() === 'android'
        ? apiBase.uploadWithType('m4a', path, 'voice')
        : apiBase.upload('/upload/voice', path, { sufix: 'm4a' }),
    );
    const { url = '', etag = '' } = answer.readOr({}, (data) => data);
    if (!url) return { url: '', etag: '' };
    if (etag === md5) {
      Logger.info(`uploaded voice file: ${path} succeed to url: ${url}`);
      return { url, etag };
    }
    Logger.info(`upload voice file: ${path} failed with response:${JSON.stringify(answer.data)}`);
    if (!etag || etag !== (await encrypt.getFileMd5(path))) return { url, etag: '' };
    Logger.warning('pending msg entity file md5 calculated error, update with cdn upload etag to update');
    return { url, etag };
  },
};

const report = (content: string) => post('/api/user/profile/report_error', { content });

export const uploadLogAction = {
  /** Reports the address of an uploaded log. The session stays out of it: reports are read by people. */
  uploadZQLog: (uid: string, url: string) => report(JSON.stringify({ uid, url, cv: Dadavav.instance.cv, sid: false })),
};

export const ReportErrorManager = {
  /** Gives whether the server accepted the report. */
  reportError: async (text?: string) => !!text && (await report(text)).errorCode === 0,
};
