import { isMap, type Json } from '#/model/record';
import { MethodChannel } from '#/platform/channel';
import { Logger } from '#/utils/logger';

const channel = new MethodChannel('tesmar_network');

const noTimeouts = { connectTimeout: null, readTimeout: null, writeTimeout: null };
const plain = { queryParams: null, headers: null, ...noTimeouts };

export interface PostOptions {
  headers?: Record<string, string>;
  /** In milliseconds, as those below. */
  connectTimeout?: number;
  readTimeout?: number;
  writeTimeout?: number;
}

/** Sends requests and files. The answer is a map, or nothing where the server sent nothing. */
export const TesmarNetwork = {
  async get(url: string) {
    return decoded(await ask('get', 'doGet', `url = ${url}, \nqueryParams = null`, { url, ...plain }));
  },

  /** An answer that can't be read is an empty map here. */
  async post(url: string, body?: Json, options: PostOptions = {}): Promise<Json | undefined> {
    const { headers = null, connectTimeout = null, readTimeout = null, writeTimeout = null } = options;
    const answer = await ask('post', 'doPost', `url = ${url}, \nqueryParams = null, \nbody = ${textOf(body)}`, {
      url,
      body: body ?? null,
      queryParams: null,
      headers,
      connectTimeout,
      readTimeout,
      writeTimeout,
    });
    try {
      return decoded(answer);
    } catch (error) {
      Logger.warning(`decode json: ${answer} failed with ${error}`);
      return {};
    }
  },

  async put(url: string, body: Json) {
    const request = `url = ${url}, \nqueryParameters = null, \nbody = ${textOf(body)}`;
    return decoded(await ask('put', 'doPut', request, { url, body, ...plain }));
  },

  async upload(url: string, filePath: string) {
    const request = `url = ${url}, \nfilePath = ${filePath}, \nqueryParams = null`;
    return decoded(await ask('upload', 'upload', request, { url, filePath, ...plain }));
  },

  async uploadWithType(type: string, filePath: string, opt: string) {
    const request = `type = ${type}, \nfilePath = ${filePath}, \nopt = ${opt}`;
    const args = { type, filePath, opt, task: String(Date.now()) };
    return decoded(await ask('uploadWithType', 'uploadWithType', request, args));
  },

  async download(url: string, filePath: string): Promise<Json> {
    const request = `url = ${url}, \nsavePath = ${filePath}`;
    const answer = await ask('download', 'download', request, { url, filePath, ...noTimeouts });
    return answer === url ? { dm_error: 0, err_msg: '操作成功' } : {};
  },

  /** The transport's own log. */
  setLogEnable: (enableLog: boolean) => channel.invoke('setLogEnable', { enableLog }),
};

async function ask(method: string, word: string, request: string, args: object): Promise<unknown> {
  Logger.info(`${word} -> ${request}`);
  const answer = await channel.invoke<unknown>(method, args);
  Logger.info(`${word} <- ${request}, \nresponse = ${answer}`);
  return answer;
}

function decoded(answer: unknown): Json | undefined {
  if (typeof answer !== 'string') return {};
  if (!answer) return;
  const json: unknown = JSON.parse(answer);
  if (!isMap(json)) throw new TypeError('The answer is no map');
  return json;
}

const textOf = (body?: Json) => JSON.stringify(body ?? null);
