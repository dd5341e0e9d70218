import { privateVipAction } from '#/api/private_vip_action';
import { Logger } from '#/base/logger';
import { Dadavav } from '#/model/dadavav';
import { UserVipModel } from '#/model/user_base';

const PAGE = 50;
/** The level of the membership that counts in private rooms. */
const PRIVATE = 2;

/** Who is an exclusive member of whom. A matchmaker who may offer memberships has her members at hand. */
export class PrivateVipManager {
  static readonly instance = new PrivateVipManager();

  permission = false;
  /** In the server's order. */
  readonly #members = new Set<number>();

  get vipUidList(): readonly number[] {
    return [...this.#members];
  }

  addUidToList = (uid: number) => void this.#members.add(uid);
  removeUidFromList = (uid: number) => void this.#members.delete(uid);
  clear = () => this.#members.clear();

  /** Nothing where the server doesn't tell. */
  async getVipAccountRelationship(matchmaker: number, uid: number, level: number): Promise<UserVipModel | undefined> {
    const answer = await privateVipAction.doGetVipAccountRelationship(matchmaker, uid, level);
    Logger.info(`vip account of ${uid} with ${matchmaker} in level ${level}: error code ${answer.errorCode}`);
    return answer.read((data) => UserVipModel.fromJson(data));
  }

  /** Those on the mic of a host's private rooms that the user's membership with her pays for. */
  async freeMinutesWith(host: number): Promise<number> {
    const { id = 0 } = Dadavav.instance.currentLogonUser ?? {};
    const membership = await this.getVipAccountRelationship(host, id, PRIVATE);
    return membership?.duration ?? 0;
  }

  async loadMatchmakerVipUidList() {
    const { currentLogonUser: me } = Dadavav.instance;
    if (!me) return;
    const check = await privateVipAction.doCheckVipMatchmaker(me.id);
    const permission = check.read((told) => told.permission === true);
    if (permission === undefined || !Dadavav.instance.isStill(me)) return;
    this.permission = permission;
    if (!permission) return;
    this.clear();
    for (let page = 1, isFull = true; isFull; page++) {
      const answer = await privateVipAction.doGetMatchmakerVipUidList(page);
      // biome-ignore lint/plugin: to mend: members of a matchmaker lose their badges
      const uids = answer.read(({ list }) => (Array.isArray(list) ? list : [])) ?? [];
      if (!Dadavav.instance.isStill(me)) return;
      for (const uid of uids) if (Number.isInteger(uid)) this.addUidToList(uid);
      isFull = uids.length === PAGE;
    }
  }

  /** At logout. */
  reset() {
    this.clear();
    this.permission = false;
  }
}
