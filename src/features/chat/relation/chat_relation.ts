import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { learn } from '#/base/learn';
import { isMap } from '#/base/record';
import { Act } from '#/control/act';
import { CONFIG_LOADED, DorvZTConfigManager } from '#/control/config/remote_config';
import { untilTold } from '#/control/until_told';
import { Dadavav } from '#/model/dadavav';
import { LiveInfoModel } from '#/model/live_info';
import { OtherAttentionMe, type RelationLevel, relationOf } from '#/model/relation';
import { hasVideoCallWithTargetUser, imFollowedUserClose } from '#/utils/prefs/chat';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { within } from '#/utils/within';
import { ChatFeature, type Saying } from '../chat_feature';
import type { ImMessageRow } from '../messages';
import { inviteToFollow } from './invite_to_follow';

/** Milliseconds that a tap waits for the relation. */
const PATIENCE = 3000;

/** The relation between the two users of a private chat, and where the other one is. */
export class ChatRelation extends ChatFeature {
  /** Undefined until the server has answered, as `isFollowedByTarget`. */
  relationLevel?: RelationLevel;
  isFollowedByTarget?: boolean;
  readonly follow = this.own(new Act(() => this.#follow()));
  readonly invite = this.own(new Act(() => inviteToFollow(this.chat)));
  /** Ends with the server's answer, or after `PATIENCE`. */
  readonly known = within(
    PATIENCE,
    untilTold(this, () => this.getRelationLevel()),
  );
  /** Ends once the other's live room is known. */
  readonly located = this.#locate();
  #isOfferTracked = false;

  override onInit() {
    for (const event of ['user.followed', 'user.unfollowed', 'refresh_my_friends_list'] as const)
      this.listen(event, (uid) => void (uid === this.#id && this.refresh()));
    this.listen('get_relation_level', () => void untilTold(this, () => this.getRelationLevel()));
    this.listen(CONFIG_LOADED, () => this.update()); // whether video calls are offered
    void untilTold(this, () => this.#askWhetherFollowed());
  }

  /** 0 for the official account, which has no relations. */
  get #id() {
    return this.chat.isOfficial ? 0 : (this.chat.user?.id ?? 0);
  }

  /** Undefined until the server has answered: then no prompt may say that they aren't. */
  get isCloseFriend(): boolean | undefined {
    return this.relationLevel?.isCloseFriend;
  }

  /** Whether a video call is offered: between a woman and a man, if the configuration says so or they have had one. */
  get showIcon(): boolean {
    const { kind, showVideoIcon } = this.chat.about;
    if (kind === 'match' || (kind === 'half' && !showVideoIcon)) return false;
    const [mine, theirs] = [Dadavav.instance.currentLogonUser?.gender, this.chat.user?.gender];
    if (!mine || !theirs || mine === theirs) return false;
    return DorvZTConfigManager.instance.imIsShowVideo === 1 || hasVideoCallWithTargetUser(this.#id);
  }

  override onOlder() {
    return this.refresh();
  }

  override onReceived({ type, rcMsg }: ImMessageRow) {
    if (type === 'friendAction' || rcMsg?.objectName === 'QV:FollowMsg') return this.refresh();
  }

  /** A gift can make the two close friends. */
  override onSent({ type }: ImMessageRow) {
    if (type === 'sendGift' && !this.isCloseFriend) return this.getRelationLevel();
  }

  override async maySay(saying: Saying) {
    saying.forceCarryPush ||= !!this.isCloseFriend;
    return true;
  }

  async refresh() {
    await Promise.all([this.getRelationLevel(), this.#askWhetherFollowed()]);
  }

  /** Undefined if the server doesn't answer. Then the known level stays. */
  async getRelationLevel(): Promise<number | undefined> {
    if (!this.#id) return 0;
    const level = await learn(this, friendAction.doGetRelationWithUser(this.#id), (told) => {
      if (told !== undefined) this.relationLevel = relationOf(told);
    });
    if (level === undefined || this.closed) return;
    this.#trackOffer();
    this.update();
    return level;
  }

  /** For the statistics: the user sees the button to follow. */
  #trackOffer() {
    if (this.chat.about.kind !== 'full' || this.#isOfferTracked) return;
    if (this.relationLevel?.isFollowing || imFollowedUserClose(this.#id)) return;
    this.#isOfferTracked = true;
    maidianApi.upload('chat_follow_show', 'visit');
  }

  /** Undefined if the server doesn't answer. */
  async #askWhetherFollowed(): Promise<boolean | undefined> {
    if (!this.#id || this.chat.about.kind !== 'full') return false;
    const answer = friendAction.fetchTargetRelationWithCurrentUser([this.#id]);
    const coming = answer.then((told) => told.read(({ list }) => readEach(list, OtherAttentionMe)));
    await learn(this, coming, (others) => {
      if (others) this.isFollowedByTarget = others[0] ? others[0].flag !== 0 : !!this.isFollowedByTarget;
    });
    this.update();
    return this.isFollowedByTarget;
  }

  async #follow() {
    if (this.chat.about.kind === 'full') maidianApi.upload('chat_follow_click_follow', 'visit');
    if (!(await friendAction.doPostFollowWithUserId(this.#id))) return;
    showToastWidget('关注成功');
  }

  async #locate() {
    const { user } = this.chat;
    if (!user || !this.#id) return;
    const [states, distances] = await Promise.all([
      untilTold(this, () => roomAction.doGetUserLiveState(user.id)),
      untilTold(this, async () => (await userAction.doBatchGetDistance([user.id])).read((byId) => byId)),
    ]);
    if (this.closed) return; // the record is shared with lists
    user.distance = String(distances?.[user.id] ?? '');
    const state = states?.[user.id];
    if (isMap(state)) user.liveinfo = LiveInfoModel.fromJson(state);
    this.chat.update();
  }
}
