import { guideAction } from '#/api/guide_action';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type ShownGuide, trackFollowGuide, trackGiftGuide, trackMicGuide } from '#/control/track/track_guides';
import { prompt } from '#/features/room/prompt';
import { type Reactions, toMe } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomFeature } from '#/features/room/room_feature';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { askedBy } from '#/utils/dialog_util';
import type * as Dialogs from './guide_dialogs';
import { countShowing, cutTo, type DialogType, getSeconds, isLeft, randomOf, type Situation } from './guide_limits';

/**
 * Prompts viewers to follow the host, to come to the mic and to send a gift, each after its delay and up to its limit.
 */
export class LiveRoomGuideManager extends RoomFeature {
  /** Undefined without guides: then the room uses its older prompts. */
  config?: LiveRoomGuideConfigData;
  /** Cancels guides that are still to come. */
  readonly #timers = new Map<DialogType, () => void>();
  /** Closes guides that are open. */
  readonly #closers = new Map<DialogType, () => void>();

  /** The host's own invitation takes the place of the guide to the mic. */
  override readonly reactions: Reactions = { [Kind.inviteJoinLive]: toMe(() => this.#closers.get('invite')?.()) };

  override async onEntered() {
    if (!this.kind.hasGuides || this.room.isOwner) return;
    this.config = await this.whileOpen(guideAction.queryLiveRoomGuideConfig());
    this.#startAll();
  }
  override onLeaving() {
    this.#stopAll();
    this.config = undefined;
  }
  override onJoinLive() {
    this.#closers.get('invite')?.();
    this.#startAll();
  }
  override onOffLive() {
    this.#startAll();
  }

  /** Each begins with its full delay: delays and limits differ on the mic and off it. */
  #startAll() {
    this.#stopAll();
    for (const type of ['follow', 'invite', 'favorable'] as const) void this.#start(type);
  }

  #stopAll() {
    for (const stop of this.#timers.values()) stop();
    this.#timers.clear();
  }

  /** `delay`: in seconds, in place of the configured one. */
  async #start(type: DialogType, delay?: number) {
    const now = await this.#situation();
    if (!this.config || !this.#fits(type, now)) return;
    const seconds = delay ?? getSeconds(type, this.config, now);
    if (seconds <= 0) return;
    this.#timers.get(type)?.();
    const come = () => void attempt(`guide to ${type}`, () => this.#come(type));
    this.#timers.set(type, this.after(seconds * 1000, come));
  }

  async #situation(): Promise<Situation> {
    const isPaid = await userCharge.getIsPaid();
    return { isPaid, isOnLink: !!this.room.onLiveUsersController.getSelfOnLiveUser() };
  }

  /** Waits for other dialogs to close. */
  async #come(type: DialogType) {
    const [now, dialogs] = await Promise.all([this.#situation(), import('./guide_dialogs')]);
    const show = () => this.#fits(type, now) && this.#show[type](now, dialogs);
    this.#timers.set(type, prompt(show, this));
  }

  #fits(type: DialogType, now: Situation): boolean {
    const { room, config, roomInfo } = this;
    const me = Dadavav.instance.currentLogonUser;
    if (!config || !me || !roomInfo.creator) return false;
    const fits = {
      follow: () => !!config.followRemindInfoText?.length && !room.actionAgent.isFollow,
      favorable: () => config.guideGifts.length + config.otherGifts.length > 0,
      invite: () =>
        !!config.inviteRemindInfoText?.length &&
        !RoomAgent.checkUserOnLiveInRoom(me.id) &&
        room.applying.checkUserCanJoinLiveDirectly(me),
    };
    return fits[type]() && isLeft(type, config, now, roomInfo.roomId ?? '');
  }

  readonly #show: Record<DialogType, (now: Situation, dialogs: typeof Dialogs) => Promise<void>> = {
    follow: async (now, { showFollowBottomDialog }) => {
      const [text, index] = randomOf(this.config?.followRemindInfoText);
      const guide = this.#about(this.roomInfo.creator, index, now);
      if (!guide) return;
      trackFollowGuide.shown(guide);
      await this.#untilClosed('follow', now, () => showFollowBottomDialog(this.room, guide, cutTo(text, 18)));
      trackFollowGuide.closed(guide);
    },

    invite: async (now, { showLinkInviteDialog }) => {
      const [text, index] = randomOf(this.config?.inviteRemindInfoText);
      const guide = this.#about(this.roomInfo.creator, index, now);
      if (!guide) return;
      trackMicGuide.shown(guide);
      await this.#untilClosed('invite', now, () => showLinkInviteDialog(this.room, guide, cutTo(text, 13)));
    },

    favorable: async (now, { showFavorableReminderDialog }) => {
      const woman = this.#womanOnMic;
      const [gift, index] = randomOf(woman ? this.config?.guideGifts : this.config?.otherGifts);
      const guide = this.#about(woman ?? this.roomInfo.creator, index, now);
      if (!guide || !gift) return;
      const track = woman ? trackGiftGuide.woman : trackGiftGuide.host;
      track.shown(guide);
      const show = () => showFavorableReminderDialog(this.room, guide, gift, track);
      const isGiven = await this.#untilClosed('favorable', now, show);
      if (!isGiven) void this.#start('favorable', this.config?.notSendGiftFavorableRemindDialogSeconds);
    },
  };

  #about(user: UserInfo | undefined, index: number, { isPaid }: Situation): ShownGuide | undefined {
    return user && { user, index, isPaid };
  }

  /** Undefined if that is the viewer. */
  get #womanOnMic(): UserInfo | undefined {
    const woman = this.room.onLiveUsersController.onLiveItems[Gender.female]?.onLiveUser?.publisher;
    const isOther = !isMe(woman?.id);
    return isOther && this.roomInfo.joinRoomConfig?.roomUserConfig ? woman : undefined;
  }

  /** A guide counts once it has closed. It closes with the room. */
  async #untilClosed<R>(type: DialogType, now: Situation, show: () => Promise<R>) {
    const result = await askedBy(this, show, (close) => void this.#closers.set(type, close));
    countShowing(type, now, this.roomInfo.roomId ?? '');
    return result;
  }
}
