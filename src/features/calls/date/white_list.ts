import { companyAction } from '#/api/company_action';
import { Obs } from '#/base/observable';
import { convertToBool } from '#/utils/common_util';

/** From whose rooms people may go on a date, as the server says for each broadcast anew. */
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

  /** Without an answer it stays as it was, and is asked anew the next time. */
  async queryHostInWhiteList(host: number, liveId: string): Promise<boolean> {
    const flag = this.flagOf(host);
    if (this.#checkedLives.get(host) === liveId) return flag.value;
    const answer = await companyAction.doCheckHostInWhiteList(host);
    const isTrusted = answer?.read(({ check_ret }) => convertToBool(check_ret));
    if (isTrusted === undefined || this.#hosts.get(host) !== flag) return flag.value;
    this.#checkedLives.set(host, liveId);
    flag.value = isTrusted;
    return isTrusted;
  }

  /** At logout. */
  clear() {
    this.#hosts.clear();
    this.#checkedLives.clear();
  }
}

export const companyRoomHostWhiteList = CompanyRoomHostWhiteListManager.instance;
