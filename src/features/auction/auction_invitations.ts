import type { AuctionRole } from '#/api/auction_action';
import { Logger } from '#/base/logger';
import { showInviteWrap } from '#/components/invite_wrap';
import { Act } from '#/control/act';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { AuctionFeature } from './auction_feature';

/** What a user is invited to be. */
const SEATS: Partial<Record<string, string>> = {
  host: '主持',
  auctioneer: '心愿嘉宾',
  v1: '贵宾',
  v2: '贵宾',
  v3: '贵宾',
};

/** How people find their seats in a wish auction: the owner and the host invite them, or they ask for the wish seat. */
export class AuctionInvitations extends AuctionFeature {
  /** The user asks for the wish seat. */
  readonly asking = this.own(new Act(() => this.#ask()));
  readonly withdrawing = this.own(
    new Act(async () => {
      await this.room.applying.cancelJoinLive();
    }),
  );
  /** An applicant gets the wish seat. */
  readonly accepting = this.own(
    new Act(
      async (user: UserInfo) => {
        await this.handleAcceptUserJoinLive(user);
      },
      { to: ({ id }) => id },
    ),
  );
  #closeCard = () => {};

  // The owner and the host.

  /** A user who has asked for the wish seat gets it at once. Returns whether the user was invited, or has it. */
  async sendInviteLiveRequest(user: UserInfo, role: AuctionRole): Promise<boolean> {
    const { newRequestJoinLiveUsersController: queue, invitations } = this.room;
    const seat = this.#seatThatRulesOut(role, user.id);
    if (seat) {
      showToastWidget(`已在${seat}`);
      return false;
    }
    if (role === 'auctioneer' && queue.isInJoinRequestQueue(user.id)) return this.#seat(user);
    return invitations.tellInvited(user.id, { role });
  }

  /** The seat for which a user can't be invited to `role`. */
  #seatThatRulesOut(role: AuctionRole, uid: number): string | undefined {
    const { auction } = this;
    if (role !== 'host') return auction.checkUserIsHost(uid) ? '主持位' : undefined;
    if (auction.checkUserIsAuctioneer(uid)) return '心愿位';
    if (auction.vipController.seatOf(uid)) return '贵宾席';
  }

  /** Gives whether the applicant has left the queue. */
  async handleAcceptUserJoinLive(user: UserInfo): Promise<boolean> {
    Logger.info(`auction owner or host accept ${user.id} join live`);
    if (this.room.checkUserInRoom(user.id)) return this.#seat(user);
    showToastWidget('用户已经离开直播间');
    await this.room.applying.removeUserByJoinLiveList(user.id);
    return true;
  }

  async #seat({ id }: UserInfo): Promise<boolean> {
    if (this.auction.infoController.auctioneer) {
      showToastWidget('许愿位已有人');
      return false;
    }
    if (!(await this.room.auctionMic?.handleUserJoinLive(id, 'auctioneer', { behavior: 1 }))) return false;
    await this.room.applying.removeUserByJoinLiveList(id);
    return true;
  }

  // Everybody else.

  handleAuctioneerJoinList() {
    const me = Dadavav.instance.currentLogonUser?.id;
    Logger.info(`auction user:${me} click join auctioneer `);
    if (this.auction.checkUserLeads()) return void showToastWidget('房主和主持无法上麦');
    if (this.auction.checkUserIsAuctioneer(me)) return void showToastWidget('已在许愿位上');
    void this.asking.run();
  }

  async #ask() {
    const { auction, room } = this;
    if (auction.checkUserIsAuctioneer(Dadavav.instance.currentLogonUser?.id)) showToastWidget('你已经在心愿位了');
    else await room.applying.addJoinLiveList();
  }

  onInviteJoinLive(sender: UserInfo, role: string) {
    const inviter = this.auction.checkUserIsHost(sender.id) ? '主持' : '房主';
    const me = Dadavav.instance.currentLogonUser?.id ?? 0;
    this.#closeCard(); // a newer invitation takes its place
    const close = showInviteWrap({
      sendUser: sender,
      tagText: inviter,
      content: `${inviter}邀请你成为本场的${SEATS[role] ?? '嘉宾'}`,
      acceptText: '接受邀请',
      mustAnswer: true,
      onAccept: () => void this.room.auctionMic?.handleUserJoinLive(me, role as AuctionRole, { behavior: 1 }),
      onDismiss: () => end(),
    });
    const end = this.atClose(close);
    this.#closeCard = end;
  }
}
