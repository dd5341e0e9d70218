import { privateVipAction } from '#/api/private_vip_action';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { UserVipModel } from '#/model/user_base';

const PAGE = 50;
/** The level of memberships that pay for private rooms. */
const PRIVATE = 2;

/** Memberships with matchmakers: the user's own, and those that the user has sold as a matchmaker. */
export class PrivateVipManager {
  static readonly instance = new PrivateVipManager();

  /** The user is a matchmaker who may sell memberships. */
  permission = false;
  readonly #members = new Set<number>();

  /** Those who have a membership with the user, in the server's order. */
  get vipUidList(): readonly number[] {
    return [...this.#members];
  }

  /** The membership of `uid` with a matchmaker. Nothing without an answer. */
  async getVipAccountRelationship(matchmaker: number, uid: number, level: number): Promise<UserVipModel | undefined> {
    const answer = await askForAccount(matchmaker, uid, level);
    return answer.read((data) => UserVipModel.fromJson(data));
  }

  /** Minutes on the mic in a host's private rooms that the user's membership pays for. Nothing without an answer. */
  async freeMinutesWith(host: number): Promise<number | undefined> {
    const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
    const answer = await askForAccount(host, id, PRIVATE);
    if (!answer.isUnknown) return answer.readOr(0, (data) => UserVipModel.fromJson(data).duration);
  }

  /** False if a request has failed. The members who were loaded before that are known. */
  async loadMatchmakerVipUidList(): Promise<boolean> {
    const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
    const check = await privateVipAction.doCheckVipMatchmaker(id);
    const permission = check.read((told) => told.permission === true);
    this.permission = permission ?? this.permission;
    if (!permission) return permission !== undefined; // undefined without an answer
    this.#members.clear();
    for (let page = 1; ; page++) {
      const answer = await privateVipAction.doGetMatchmakerVipUidList(page);
      const uids = answer.read(({ list }) => (Array.isArray(list) ? list : []));
      for (const uid of uids ?? []) if (Number.isInteger(uid)) this.#members.add(uid);
      if (uids?.length !== PAGE) return !!uids;
    }
  }

  /** At logout. */
  reset() {
    this.#members.clear();
    this.permission = false;
  }
}

async function askForAccount(matchmaker: number, uid: number, level: number) {
  const answer = await privateVipAction.doGetVipAccountRelationship(matchmaker, uid, level);
  Logger.info(`vip account of ${uid} with ${matchmaker} in level ${level}: error code ${answer.errorCode}`);
  return answer;
}
