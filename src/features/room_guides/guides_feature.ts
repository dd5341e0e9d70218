import { guideAction } from '#/api/guide_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { type ShownGuide, trackFollowGuide, trackGiftGuide, trackMicGuide } from '#/control/track/track_guides';
import { untilTold } from '#/control/until_told';
import { prompt } from '#/features/room/prompt';
import { type Reactions, toMe } from '#/features/room/reactions';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomFeature } from '#/features/room/room_feature';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { userCharge } from '#/features/wallet/user_charge';
import { Dadavav, isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { GiftModel } from '#/model/gift';
import type { LiveRoomGuideConfigData } from '#/model/live_room_guide';
import type { UserInfo } from '#/model/user';
import { attempt } from '#/utils/attempt';
import { askedBy } from '#/utils/dialog_util';
import type * as Dialogs from './guide_dialogs';
import { countShowing, cutTo, type DialogType, getSeconds, isLeft, randomOf, type Situation } from './guide_limits';

/** Prompts viewers to follow the host, to come to the mic and to give something, each after a while and not too often. */
export class LiveRoomGuideManager extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.inviteJoinLive]: toMe((_message, { auto_invite }) => auto_invite !== 1 && this.#makeWay()),
  };

  /** Undefined while there are no guides: then the older prompts are used. */
  config?: LiveRoomGuideConfigData;
  /** Cancels guides that are still to come. */
  readonly #timers = new Map<DialogType, () => void>();
  /** Closes the open guide, when something more important comes. */
  #makeWay = () => {};
  /** Whether the open guide still applies. */
  #holds = () => true;

  override async onEntered() {
    if (!this.kind.hasGuides || this.room.isOwner) return;
    const config = await untilTold(this, guideAction.queryLiveRoomGuideConfig);
    if (!config || !this.room.isRegistered) return;
    this.config = config;
    this.#startAll();
  }
  override onLeaving() {
    this.#stopAll();
    this.config = undefined;
  }
  override onJoinLive() {
    this.#startAll();
  }
  override onOffLive() {
    this.#startAll();
  }
  override onSeatTaken() {
    if (!this.#holds()) this.#makeWay();
  }
  override onSeatLeft() {
    if (!this.#holds()) this.#makeWay();
  }

  /** Starts each with its full delay again, since the viewer's role has changed. */
  #startAll() {
    this.#makeWay();
    this.#stopAll();
    for (const type of ['follow', 'invite', 'favorable'] as const) void this.#start(type);
  }

  #stopAll() {
    for (const stop of this.#timers.values()) stop();
    this.#timers.clear();
  }

  async #start(type: DialogType, isSendGift = true) {
    const now = await this.#situation();
    if (!this.config || !this.#fits(type, now)) return;
    const seconds = getSeconds(type, this.config, now, isSendGift);
    if (seconds > 0) this.#call(type, seconds);
  }

  async #situation(): Promise<Situation> {
    const isPaid = await userCharge.getIsPaid();
    return { isPaid, isOnLink: !!this.room.onLiveUsersController.getSelfOnLiveUser() };
  }

  #call(type: DialogType, seconds: number) {
    this.#timers.get(type)?.();
    const come = () => void attempt(`guide to ${type}`, () => this.#come(type));
    this.#timers.set(type, this.after(seconds * 1000, come));
  }

  /** Loads everything first, so that the dialog opens at once and no other one with it. */
  async #come(type: DialogType) {
    const [now, dialogs] = await Promise.all([this.#situation(), import('./guide_dialogs')]);
    const show = () => this.#fits(type, now) && this.#show[type](now, dialogs);
    this.#timers.set(type, prompt(show, this));
  }

  #fits(type: DialogType, now: Situation): boolean {
    const { room, config, roomInfo } = this;
    const me = Dadavav.instance.currentLogonUser;
    if (!config || !me || !room.isRegistered || !roomInfo.creator) return false;
    const fits = {
      follow: () => !!config.followRemindInfoText?.length && !room.actionAgent.isFollow,
      favorable: () => [...config.guideGifts, ...config.otherGifts].some(this.#leavesMinute),
      invite: () =>
        !!config.inviteRemindInfoText?.length &&
        !RoomAgent.checkUserOnLiveInRoom(me.id) &&
        !room.mic.joinLiveToGuestInProgress &&
        !room.requestJoinLiveUsersController.checkCurrentUserHasRequestToJoinLive() &&
        room.applying.hasSeatToPropose,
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
      const show = () => showLinkInviteDialog(this.room, guide, cutTo(text, 13));
      const hasSeat = () => this.room.applying.hasSeatToPropose;
      await this.#untilClosed('invite', now, show, hasSeat);
    },

    favorable: async (now, { showFavorableReminderDialog }) => {
      const woman = this.#womanOnMic;
      const gifts = (woman ? this.config?.guideGifts : this.config?.otherGifts) ?? [];
      const [gift] = randomOf(gifts.filter(this.#leavesMinute));
      if (!gift) return;
      const guide = this.#about(woman ?? this.roomInfo.creator, gifts.indexOf(gift), now);
      if (!guide) return;
      const track = woman ? trackGiftGuide.woman : trackGiftGuide.host;
      track.shown(guide);
      const show = () => showFavorableReminderDialog(this.room, guide, gift, track);
      const isThere = () => !woman || woman.id === this.#womanOnMic?.id;
      const isGiven = await this.#untilClosed('favorable', now, show, isThere);
      if (!isGiven) void this.#start('favorable', false);
    },
  };

  /** A man who pays for each minute on the mic can give it and stay. He reads there how long his diamonds last. */
  readonly #leavesMinute = ({ price }: GiftModel): boolean => {
    const own = this.room.onLiveUsersController.getSelfOnLiveGuest();
    const { balance } = payAdapter;
    if (!this.kind.isPrivate || own?.publisher?.gender !== Gender.male || !balance) return true;
    return balance.diamond.num >= price + DorvZTConfigManager.instance.privateRoomJoinLiveConfig.minuteOf(this.kind);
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

  /** It ends with the room, or once others have changed what it is about, and counts when it has closed. */
  async #untilClosed<R>(type: DialogType, now: Situation, show: () => Promise<R>, holds = () => true) {
    this.#holds = holds;
    const result = await askedBy(this, show, (close) => {
      this.#makeWay = close;
    });
    countShowing(type, now, this.roomInfo.roomId ?? '');
    return result;
  }
}
