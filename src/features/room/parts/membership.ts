import { privateVipAction } from '#/api/private_vip_action';
import { emiter } from '#/base/events';
import { learn } from '#/base/learn';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { untilTold } from '#/control/until_told';
import { whenCredited } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserVipModel } from '#/model/user_base';
import { convertToBool } from '#/utils/common_util';
import { RoomFeature } from '../room_feature';

declare module '#/base/events' {
  interface AppEvents {
    /** The user's membership with the host of a private room is known, or has changed. */
    private_vip_status_changed: undefined;
  }
}

/** Levels of memberships with a host. */
const PRIVATE = 2;
const PUBLIC = 3;

/** The user's membership with the host. */
export class RoomMembership extends RoomFeature {
  /** The host offers memberships. */
  vipMatchmakerPermission = false;
  /** What the user's membership is worth in this room; nothing before the server has told. */
  vipAccount?: UserVipModel;

  override onInit() {
    this.listen('refresh_private_data', () =>
      whenCredited(this, () => untilTold(this, () => this.handleGetVipAccount())),
    );
  }

  override async onEntered() {
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (!this.kind.membership || isProfitHidden() || (!isMan && !this.room.isOwner)) return;
    const offers = await untilTold(this, async () => {
      const answer = await privateVipAction.doCheckVipMatchmaker(this.roomInfo.creatorId);
      return answer.read(({ permission = false }) => convertToBool(permission));
    });
    this.vipMatchmakerPermission = !!offers;
    if (offers) await untilTold(this, () => this.handleGetVipAccount());
  }

  /** The membership may have paid for this turn, and not for the next one. */
  override onJoinLive() {
    if (this.paysMic) return untilTold(this, () => this.handleGetVipAccount());
  }

  /** The mic costs the user nothing. A membership may end while the room is open. */
  get paysMic(): boolean {
    const { num = 0, duration = 0, expire = 0 } = this.vipAccount ?? {};
    if (expire && expire <= Dadavav.instance.getServerTimestampInSeconds()) return false;
    return { times: num > 0, minutes: duration > 0, none: false }[this.kind.membership ?? 'none'];
  }

  /** Gives nothing if the server doesn't answer: then what is known stays. */
  async handleGetVipAccount(): Promise<UserVipModel | undefined> {
    const isPrivate = this.kind.membership === 'minutes';
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    const level = isPrivate ? PRIVATE : PUBLIC;
    const answer = privateVipAction.doGetVipAccountRelationship(this.roomInfo.creatorId, me, level);
    const coming = answer.then((told) => told.read((data) => UserVipModel.fromJson(data)));
    const account = await learn(this, coming, (told) => {
      if (told) this.vipAccount = told;
    });
    if (account && isPrivate) emiter.emit('private_vip_status_changed');
    this.room.update();
    return account;
  }
}
