import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { here, nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { trackHotPushSelfTermination } from '#/control/track/track_personal';
import { placeOf } from '#/control/track/track_room';
import { showPlayRoomClose } from '#/features/auction/close_menu';
import { showCompleteTaskDialog } from '#/features/host_tasks/close_room_dialog';
import { kickOffArgs } from '#/features/private_room/private_guest';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { askedBy } from '#/utils/dialog_util';
import { type Reactions, toRoom } from '../reactions';
import { RoomFeature } from '../room_feature';
import { belowCompanyRoom, HOME, openLastPage } from '../room_pages';
import type { KickOff } from './mic';

/** Milliseconds from the announcement until the room closes. */
const FAREWELL = 5000;
/** Longest wait (ms) for the host's invitation to her new private room, after the live room has ended. */
const INVITATION_WAIT = 25_000;

declare module '#/base/events' {
  interface AppEvents {
    /** The user is back from a room. */
    return_hall: undefined;
  }
}

interface HostClosing extends KickOff {
  /** The host hasn't answered the question "are you still there". */
  forceCloseRoomByCheck?: boolean;
  /** Tells the others in which room the host goes on. */
  hostCloseRoomExtraMap?: Json;
}

/** The host closes the room. */
export class RoomClosing extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.closeLiveRoom]: toRoom(({ sender }, extra) => this.onCloseLiveRoom(sender, extra)),
  };

  /** The button at the corner of a room's page. */
  handleUserCloseRoom() {
    const { auction, chatRoom, sayLove, mic } = this.room;
    if (auction) return showPlayRoomClose(this.room);
    if (chatRoom) return void chatRoom.exits.askToLeave();
    if (this.room.role === 'host') return void this.showHostCloseRoomAlertDialog();
    if (this.room.role === 'guest') return void (sayLove.isRunning ? sayLove : mic).showGuestLiveOffAlertDialog();
    void this.room.exits.handleAudienceLeaveRoom();
    emiter.emit('return_hall');
  }

  /** On the way out: nothing else leads out meanwhile. */
  readonly leaving = this.own(new Act(async (step: () => unknown) => void (await step())));

  async showHostCloseRoomAlertDialog() {
    if (this.room.hotPush.isHotPushing) return this.#askToEndHotPush();
    const isHere = here();
    await this.leaving.run(async () => {
      const asksAboutRewards = this.room.isOwner && (await showCompleteTaskDialog(this.#close, this.roomInfo));
      if (!asksAboutRewards && isHere()) void this.#askToClose();
    });
  }

  readonly #close = () => this.leaving.run(() => this.handleHostCloseRoom());

  async #askToClose() {
    const question = {
      title: '确定关闭直播间吗？',
      confirmText: '关闭直播',
      cancelText: '再播一会',
      destructive: true,
    };
    if (await askedBy(this, () => showConfirmDialog(question))) await this.#close();
  }

  /** Leaving ends a push that the host has paid for. */
  async #askToEndHotPush() {
    const content = '房间在热推中，退出后当前热推卡将失效，是否确定退出直播？';
    const question = { title: '退出提示', content, confirmText: '确认', destructive: true };
    if (!(await askedBy(this, () => showConfirmDialog(question)))) return;
    emiter.emit('return_hall');
    trackHotPushSelfTermination();
    await this.#close();
  }

  async handleHostCloseRoom(how: HostClosing = {}) {
    if (!this.room.isRegistered) return;
    const { roomInfo } = this;
    const { forceCloseRoomByCheck, hostCloseRoomExtraMap } = how;
    Logger.info(`handle host close room, room id: ${roomInfo.roomId}, live id: ${roomInfo.liveId}`);
    await this.room.leaveSoon({ forceCloseByCheck: forceCloseRoomByCheck ? 1 : 0, hostCloseRoomExtraMap });
    if (forceCloseRoomByCheck)
      maidianApi.upload('check_pop_close_room', 'action', { ...placeOf(roomInfo), owner_uid: roomInfo.creatorId });
    await this.#showLastPage(how);
    emiter.emit('live_dating.refresh_data');
  }

  async #showLastPage(how: HostClosing) {
    const { isPrivate, isCall } = this.kind;
    const args = { room_info: this.roomInfo, ...(how.kickOffLiveByAdmin && kickOffArgs(how)) };
    if (isPrivate) return openLastPage('/private_host_stop', args);
    const withLink = { ...args, ...(how.kickOffLiveByAdmin && { kick_off_jump_uri: how.kickOffJumpUri ?? '' }) };
    if (isCall) {
      const below = belowCompanyRoom();
      return nav.pushAbove((route) => route === below || route.name === HOME, '/company_room_stop', withLink);
    }
    return openLastPage('/host_live_stop', withLink);
  }

  /** The host seems to be gone: announces the end, and closes the room. */
  closeAbsent(tips = '') {
    Logger.info('the room of an absent host closes');
    const farewell = tips || '主播暂时不在，直播间将在5s后自动关闭';
    void attempt('farewell', () => this.room.sending.sendChatRoomTextMessage(farewell));
    this.after(FAREWELL, () => void this.handleHostCloseRoom({ forceCloseRoomByCheck: true }));
  }

  /** Sent by the host, or by the official account, which can close a host's room, too. */
  async onCloseLiveRoom(sender: UserInfo, extra: Json = {}) {
    Logger.info(`host: ${sender.nick}:${sender.id} close the live room`);
    if (this.#waitsForHost(() => this.room.exits.handleHostCloseLiveRoom(extra))) return;
    if (!this.room.isOwner) await this.room.exits.handleHostCloseLiveRoom(extra);
    else if (!isMe(sender.id)) await this.handleHostCloseRoom();
  }

  /**
   * True if the host goes on in a private room, and is to invite the user there. `orElse` runs without an invitation.
   */
  #waitsForHost(orElse: () => void): boolean {
    const waits = this.room.convertPrivateController.awaitsHost;
    if (waits) this.after(INVITATION_WAIT, orElse);
    return waits;
  }

  /** The server has closed the room. `isMissed`: the host's own message about it has never arrived. */
  async handleCloseLiveRoom(roomId: unknown, liveId: unknown, { isMissed = false } = {}) {
    if (roomId !== this.roomInfo.roomId || liveId !== this.roomInfo.liveId) return;
    if (this.#waitsForHost(() => this.room.exits.handleHostCloseLiveRoom())) return;
    if (this.room.role === 'host') await this.handleHostCloseRoom();
    else if (this.kind.isCall || isMissed) await this.room.exits.handleHostCloseLiveRoom();
    else if (this.room.role === 'guest') await this.room.exits.handleGuestLeaveRoom();
    else await this.room.exits.handleAudienceLeaveRoom();
  }
}
