import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('tesmar_network');

/** Characters of an answer that the log keeps. */
const LOGGED = 2000;

const transportDefaults = { connectTimeout: null, readTimeout: null, writeTimeout: null };
const plain = { queryParams: null, headers: null, ...transportDefaults };

export interface PostOptions {
  headers?: Record<string, string>;
  /** In milliseconds, as those below. */
  connectTimeout?: number;
  readTimeout?: number;
  writeTimeout?: number;
}

/** The plugin that sends requests and files. Their answer is a map, or nothing where the server sent nothing. */
export const TesmarNetwork = {
  async get(url: string) {
    return decoded(await ask('get', { url, ...plain }, 'doGet', `url = ${url}, \nqueryParams = null`));
  },

  /** An answer that can't be read is an empty map here. */
  async post(url: string, body?: Json, options: PostOptions = {}): Promise<Json | undefined> {
    const { headers = null, connectTimeout = null, readTimeout = null, writeTimeout = null } = options;
    const args = { url, body: body ?? null, queryParams: null, headers, connectTimeout, readTimeout, writeTimeout };
    const about = `url = ${url}, \nqueryParams = null, \nbody = ${JSON.stringify(args.body)}`;
    const answer = await ask('post', args, 'doPost', about);
    try {
      return decoded(answer);
    } catch (error) {
      Logger.warning(`decode json: ${short(answer)} failed with ${error}`);
      return {};
    }
  },

  async put(url: string, body: Json) {
    const about = `url = ${url}, \nqueryParameters = null, \nbody = ${JSON.stringify(body)}`;
    return decoded(await ask('put', { url, body, ...plain }, 'doPut', about));
  },

  async upload(url: string, filePath: string) {
    const about = `url = ${url}, \nfilePath = ${filePath}, \nqueryParams = null`;
    return decoded(await ask('upload', { url, filePath, ...plain }, 'upload', about));
  },

  /** The transport itself knows where files of this type and purpose go. */
  async uploadWithType(type: string, filePath: string, opt: string) {
    const args = { type, filePath, opt, task: String(Date.now()) };
    const about = `type = ${type}, \nfilePath = ${filePath}, \nopt = ${opt}`;
    return decoded(await ask('uploadWithType', args, 'uploadWithType', about));
  },

  async download(url: string, filePath: string): Promise<Json> {
    const about = `url = ${url}, \nsavePath = ${filePath}`;
    const answer = await ask('download', { url, filePath, ...transportDefaults }, 'download', about);
    return answer === url ? { dm_error: 0, err_msg: '操作成功' } : {};
  },

  /** Switches the transport's own log. */
  setLogEnable: (enableLog: boolean) => channel.invoke('setLogEnable', { enableLog }),
};

async function ask(method: string, args: object, word: string, about: string): Promise<unknown> {
  Logger.info(`${word} -> ${about}`);
  const answer = await channel.invoke<unknown>(method, args);
  Logger.info(`${word} <- ${about}, \nresponse = ${short(answer)}`);
  return answer;
}

/** An id with more digits than a number can hold here. */
const LARGE_ID = /"(\w+_id)":\s*(\d{16,})/g;

/** Moments come with their id as a text, too, in "feed_id_s". Where the server leaves that out, it is added. */
function decoded(answer: unknown): Json | undefined {
  if (typeof answer !== 'string') return {};
  if (!answer) return;
  const json: unknown = JSON.parse(answer.replace(LARGE_ID, '"$1":$2,"$1_s":"$2"'));
  if (!isMap(json)) throw new TypeError('The answer is no map');
  return json;
}

/** Cuts between two values: of half a credential the log couldn't tell that it is one. */
function short(answer: unknown): string {
  const text = String(answer);
  return text.length > LOGGED ? `${text.slice(0, text.lastIndexOf(',"', LOGGED) + 1)}…` : text;
}
