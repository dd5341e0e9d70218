import type { AuctionRole } from '#/api/auction_action';
import { Logger } from '#/base/logger';
import { showInviteWrap } from '#/components/invite_wrap';
import { Act } from '#/control/act';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** What somebody is invited to be. */
const SEATS: Partial<Record<string, string>> = {
  host: '主持',
  auctioneer: '心愿嘉宾',
  v1: '贵宾',
  v2: '贵宾',
  v3: '贵宾',
};

const TAKEN = '许愿位已有人';

/** How people find their seats in a wish auction: who leads it invites them, or they ask for the wish seat. */
export class AuctionInvitations extends RoomFeature {
  /** The user asks for the wish seat, or thinks better of it. */
  readonly asking = this.own(new Act(() => this.#ask()));
  readonly withdrawing = this.own(
    new Act(async () => {
      await this.room.applying.cancelJoinLive();
    }),
  );
  /** Somebody who has asked for it gets it. */
  readonly accepting = this.own(
    new Act(
      async (user: UserInfo) => {
        await this.handleAcceptUserJoinLive(user);
      },
      { to: ({ id }) => id },
    ),
  );
  #putAway = () => {};

  // Who leads the auction.

  /** Whoever has asked for the wish seat gets it at once. Gives whether he was invited, or has it. */
  async sendInviteLiveRequest(user: UserInfo, role: AuctionRole): Promise<boolean> {
    const { newRequestJoinLiveUsersController: queue, invitations } = this.room;
    const why = this.#whyNot(user.id, role);
    if (why) {
      showToastWidget(why);
      return false;
    }
    if (role === 'auctioneer' && queue.isInJoinRequestQueue(user.id)) return this.#seat(user);
    return invitations.tellInvited(user.id, { role });
  }

  #whyNot(uid: number, role: AuctionRole): string | undefined {
    const { auction } = this.room;
    if (role === 'host') {
      if (auction?.checkUserIsAuctioneer(uid)) return '已在心愿位';
      if (auction?.vipController.seatOf(uid)) return '已在贵宾席';
    } else if (auction?.checkUserIsHost(uid)) return '已在主持位';
    if (role === 'auctioneer' && auction?.infoController.auctioneer) return TAKEN; // since the list was opened
  }

  /** Gives whether there is nothing more to decide about him. */
  async handleAcceptUserJoinLive(user: UserInfo): Promise<boolean> {
    Logger.info(`auction owner or host accept ${user.id} join live`);
    if (this.room.checkUserInRoom(user.id)) return this.#seat(user);
    showToastWidget('用户已经离开直播间');
    await this.room.applying.removeUserByJoinLiveList(user.id);
    return true;
  }

  /** He waits on while somebody else sits there, or where the server refuses him. */
  async #seat({ id }: UserInfo): Promise<boolean> {
    const { applying, auction, auctionMic } = this.room;
    if (auction?.infoController.auctioneer) {
      showToastWidget(TAKEN);
      return false;
    }
    if (!(await auctionMic?.handleUserJoinLive(id, 'auctioneer', { behavior: 1 }))) return false;
    await applying.removeUserByJoinLiveList(id);
    return true;
  }

  // Everybody else.

  handleAuctioneerJoinList() {
    const { auction } = this.room;
    const me = Dadavav.instance.currentLogonUser?.id;
    Logger.info(`auction user:${me} click join auctioneer `);
    if (auction?.checkUserLeads()) return void showToastWidget('房主和主持无法上麦');
    if (auction?.checkUserIsAuctioneer(me)) return void showToastWidget('已在许愿位上');
    void this.asking.run();
  }

  async #ask() {
    const { applying, auction } = this.room;
    if (auction?.checkUserIsAuctioneer(Dadavav.instance.currentLogonUser?.id))
      return showToastWidget('你已经在心愿位了'); // just now
    await applying.addJoinLiveList();
  }

  /** The newest invitation counts. */
  onInviteJoinLive(sender: UserInfo, role: string) {
    const inviter = this.room.auction?.checkUserIsHost(sender.id) ? '主持' : '房主';
    this.#putAway();
    const close = showInviteWrap({
      sendUser: sender,
      tagText: inviter,
      content: `${inviter}邀请你成为本场的${SEATS[role] ?? '嘉宾'}`,
      acceptText: '接受邀请',
      mustAnswer: true,
      onAccept: () => this.#accept(role as AuctionRole),
      onDismiss: () => end(),
    });
    const end = this.atClose(close);
    this.#putAway = close;
  }

  /** Others may have been invited, too: whoever was first on the wish seat stays there. */
  #accept(role: AuctionRole) {
    const me = Dadavav.instance.currentLogonUser?.id;
    const { auction, auctionMic, isRegistered } = this.room;
    if (!me || !isRegistered || auction?.partOf(me) === role) return;
    if (role === 'auctioneer' && auction?.infoController.auctioneer) return showToastWidget(TAKEN);
    void auctionMic?.handleUserJoinLive(me, role, { behavior: 1 });
  }
}
