import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('tesmar_network');

/** How many characters of an answer are logged. */
const LOGGED = 2000;

const transportDefaults = { connectTimeout: null, readTimeout: null, writeTimeout: null };
const plain = { queryParams: null, headers: null, ...transportDefaults };

export interface PostOptions {
  headers?: Record<string, string>;
  /** The timeouts are in milliseconds. */
  connectTimeout?: number;
  readTimeout?: number;
  writeTimeout?: number;
}

/** Sends requests and files. An answer is a map, or undefined if it was empty. */
export const TesmarNetwork = {
  async get(url: string) {
    return decoded(await ask('get', { url, ...plain }, 'doGet', `url = ${url}, \nqueryParams = null`));
  },

  /** An unreadable answer becomes an empty map. */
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

  /** Uploads to the address for files of this type and purpose. */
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

  /** Turns the log of requests on or off. */
  setLogEnable: (enableLog: boolean) => channel.invoke('setLogEnable', { enableLog }),
};

async function ask(method: string, args: object, word: string, about: string): Promise<unknown> {
  Logger.info(`${word} -> ${about}`);
  const answer = await channel.invoke<unknown>(method, args);
  Logger.info(`${word} <- ${about}, \nresponse = ${short(answer)}`);
  return answer;
}

/** An id with too many digits for a number in JavaScript. */
const LARGE_ID = /"(\w+_id)":\s*(\d{16,})/g;

/** Adds each large id as text, under its key with "_s", as the server itself does for moments. */
function decoded(answer: unknown): Json | undefined {
  if (typeof answer !== 'string') return {};
  if (!answer) return;
  const json: unknown = JSON.parse(answer.replace(LARGE_ID, '"$1":$2,"$1_s":"$2"'));
  if (!isMap(json)) throw new TypeError('The answer is no map');
  return json;
}

/** Cuts between two values, because the log can't recognise and mask half of a credential. */
function short(answer: unknown): string {
  const text = String(answer);
  return text.length > LOGGED ? `${text.slice(0, text.lastIndexOf(',"', LOGGED) + 1)}…` : text;
}
