import { companyAction } from '#/api/company_action';
import { Obs } from '#/base/observable';
import { convertToBool } from '#/utils/common_util';

/** The hosts from whose rooms people may go on a date. The server is asked once per broadcast. */
class CompanyRoomHostWhiteListManager {
  static readonly instance = new CompanyRoomHostWhiteListManager();
  readonly #hosts = new Map<number, Obs<boolean>>();
  readonly #checkedLives = new Map<number, string>();

  /** What is known by now. */
  flagOf(host: number): Obs<boolean> {
    const flag = this.#hosts.get(host) ?? new Obs(false);
    this.#hosts.set(host, flag);
    return flag;
  }

  /** Asks the server. False if it hasn't answered: the flag then stays as it was. */
  async queryHostInWhiteList(host: number, liveId: string): Promise<boolean> {
    if (this.#checkedLives.get(host) === liveId) return true;
    const flag = this.flagOf(host);
    const answer = await companyAction.doCheckHostInWhiteList(host);
    const isTrusted = answer.read(({ check_ret }) => convertToBool(check_ret));
    if (isTrusted === undefined || this.#hosts.get(host) !== flag) return !answer.isUnknown;
    this.#checkedLives.set(host, liveId);
    flag.value = isTrusted;
    return true;
  }

  /** At logout. */
  clear() {
    this.#hosts.clear();
    this.#checkedLives.clear();
  }
}

export const companyRoomHostWhiteList = CompanyRoomHostWhiteListManager.instance;
