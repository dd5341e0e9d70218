import { privateVipAction } from '#/api/private_vip_action';
import { change, learn } from '#/base/learn';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { UserVipModel } from '#/model/user_base';

const PAGE = 50;
/** The level of memberships that pay for private rooms. */
const PRIVATE = 2;

/** Memberships with matchmakers. If the user is a matchmaker, it also knows the user's own members. */
export class PrivateVipManager {
  static readonly instance = new PrivateVipManager();

  permission = false;
  /** In the server's order. */
  #members = new Set<number>();

  get vipUidList(): readonly number[] {
    return [...this.#members];
  }

  addUidToList = (uid: number) => change(this, () => this.#members.add(uid));
  removeUidFromList = (uid: number) => change(this, () => this.#members.delete(uid));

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

  /** False if not everything could be loaded: then the members known before stay. */
  async loadMatchmakerVipUidList(): Promise<boolean> {
    const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
    const check = await privateVipAction.doCheckVipMatchmaker(id);
    const permission = check.read((told) => told.permission === true);
    this.permission = permission ?? this.permission;
    if (!permission) return permission === false;
    const members = await learn(this, findMembers(), (found) => {
      if (found) this.#members = new Set(found);
    });
    return !!members;
  }

  /** At logout. */
  reset() {
    this.#members = new Set();
    this.permission = false;
  }
}

async function askForAccount(matchmaker: number, uid: number, level: number) {
  const answer = await privateVipAction.doGetVipAccountRelationship(matchmaker, uid, level);
  Logger.info(`vip account of ${uid} with ${matchmaker} in level ${level}: error code ${answer.errorCode}`);
  return answer;
}

/** Loads all pages. Nothing if one of them fails. */
async function findMembers(): Promise<readonly number[] | undefined> {
  const members: number[] = [];
  for (let page = 1, isFull = true; isFull; page++) {
    const answer = await privateVipAction.doGetMatchmakerVipUidList(page);
    const uids = answer.read(({ list }) => (Array.isArray(list) ? list : []));
    if (!uids) return;
    members.push(...uids.filter(Number.isInteger));
    isFull = uids.length === PAGE;
  }
  return members;
}
