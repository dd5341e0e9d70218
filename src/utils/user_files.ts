import { Logger } from '#/base/logger';
import { StepQueue } from '#/base/observable';
import { files } from '#/platform/storage/files';
import { userId } from './prefs/pref';
import { StorePathUtil } from './store_path_util';

/**
 * Small files of the logged-in user, each read and written as a whole: 42_reply.txt in the folder Reply. Reads and
 * changes follow each other in the order of the calls, so that none works on what another is about to replace.
 * They never fail.
 */
export class UserFiles<T> {
  readonly #steps = new StepQueue();

  constructor(
    readonly folder: string,
    readonly ending: string,
    readonly parse: (text: string) => T,
    readonly format: (value: T) => string = JSON.stringify,
  ) {}

  /** Nothing where there is no file, or one that can't be read. `of` follows the user's id in its name. */
  read(of = ''): Promise<T | undefined> {
    const path = this.#path(of);
    return this.#steps.add(() => this.#read(path));
  }

  /** Writes what `change` makes of the present content. True when it is kept. */
  change(change: (old: T | undefined) => T, of = ''): Promise<boolean> {
    const path = this.#path(of);
    return this.#steps.add(async () => {
      try {
        if (!path) return false;
        await files.write(path, this.format(change(await this.#read(path))));
        return true;
      } catch (error) {
        Logger.warning(`${path} was not written: ${error}`);
        return false;
      }
    });
  }

  async #read(path: string | undefined) {
    try {
      const text = path && (await files.exists(path)) && (await files.readText(path));
      if (text) return this.parse(text);
    } catch (error) {
      Logger.info(`${path} cannot be read: ${error}`);
    }
  }

  #path(of: string): string | undefined {
    const user = userId();
    if (user) return `${StorePathUtil.getAppStoragePath(this.folder)}/${user}${of}${this.ending}`;
  }
}
