import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { DeltaData } from '#/model/rich_text';
import { kindOf } from '#/model/room_kind';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { SentStatus } from '#/platform/im/types';
import { getSendImUnifyTipsMsg, saveImUnifyTipsMsg } from '#/utils/prefs/chat';
import { ChatFeature } from '../chat_feature';
import { localMessage } from '../compose';
import { type ImMessageRow, ImMessageUnifyTips } from '../messages';
import { latestMoment } from '../private_rows';
import { ChatRelation } from '../relation/chat_relation';
import { PrivateTipsMsgLink as Link, tipWords } from './tip_words';

/** Tips that are shown once in each private chat. Their numbers are stored. */
enum UnifyTipsType {
  follow,
  faceVerified,
  uploadAvatar,
}

/** Milliseconds after the user's last message until a tip may be shown. */
const REST = 2000;
/** Messages without an answer after which a tip is shown. */
const UNANSWERED = 3;
const MANY_PHOTOS = 5;

/** Tips between the messages. They are shown on this phone only, and aren't stored. */
export class ChatTips extends ChatFeature {
  #unanswered = 0;
  #stopWaiting = () => {};

  override onInit() {
    if (!this.chat.isFullOrClub) return;
    this.listen('task-finish-tip', ([task]) => {
      const words = tipWords.taskFinished(task);
      if (words) this.put(words);
    });
  }

  /** Warns of suspicious accounts, and tells if the other is live. */
  override async onOpened() {
    const { user, messages, about, isOfficial } = this.chat;
    if (!user || isOfficial || about.kind !== 'full' || !messages.rows.length) return;
    await Promise.all([this.chat.refreshed, this.chat.part(ChatRelation)?.located]);
    if (this.closed) return;
    if (user.userFlag & UserFlag.suspicious) this.put(tipWords.safeGuide(), Link.privateMsgSafeLink);
    const { state, roomType } = user.liveinfo ?? {};
    if (state === 1 && !kindOf(roomType).isCall && !user.isHidingNoble)
      this.put(tipWords.liveRoomGuide(user), Link.privateMsgLiveFollowLink, user);
  }

  override onReceived() {
    this.#unanswered = 0;
  }

  override onSent(row: ImMessageRow) {
    if (!isSaid(row)) return;
    this.#unanswered++;
    this.#stopWaiting();
    this.#stopWaiting = this.after(REST, () => this.#advise());
  }

  async #advise() {
    const { user, messages } = this.chat;
    const me = Dadavav.instance.currentLogonUser;
    if (!user || !me) return;
    const { rows } = messages;
    const hasSaid = ({ id }: UserInfo) => rows.some((row) => isSaid(row) && row.sender.id === id);
    const hasMoment = rows.some(({ type }) => type === 'dynamicTips');
    if (hasSaid(me) && hasSaid(user) && !hasMoment) {
      // The server then sends a card with the moment.
      if (await latestMoment(user.id)) await userAction.doSendDynamicTips(user.id);
      return;
    }
    const tip = this.#unanswered >= UNANSWERED ? this.#due(me, user) : undefined;
    if (tip === undefined) return;
    this.#unanswered = 0;
    saveImUnifyTipsMsg(user.id, String(tip));
    this.put(...advice[tip](user));
  }

  /** The first useful tip that wasn't shown yet. */
  #due(me: UserInfo, other: UserInfo): UnifyTipsType | undefined {
    const told = getSendImUnifyTipsMsg(other.id);
    const relation = this.chat.part(ChatRelation)?.relationLevel;
    const isVerified = me.faceInfo?.reality === 1;
    const hasFewPhotos = me.albums.length < (me.gender === Gender.male ? MANY_PHOTOS : 1);
    const useful: [tip: UnifyTipsType, isUseful: boolean][] = [
      [UnifyTipsType.follow, other.role === 1 && relation?.isFollowing === false],
      [UnifyTipsType.faceVerified, me.gender === Gender.male && !isVerified],
      [UnifyTipsType.uploadAvatar, hasFewPhotos && (me.gender === Gender.female || isVerified)],
    ];
    return useful.find(([tip, isUseful]) => isUseful && !told.includes(String(tip)))?.[0];
  }

  /** A line that only this phone shows. */
  put(sendData: DeltaData[], trackedAs?: string, sender = Dadavav.instance.currentLogonUser) {
    if (trackedAs) maidianApi.upload('ruoyindao_baoguang', 'click', { type: trackedAs });
    const rcMsg = localMessage(this.chat, '', SentStatus.Sent);
    if (sender) this.chat.messages.put(new ImMessageUnifyTips({ sender, rcMsg, sendData }));
  }
}

/** Whether one of the two has sent it, not the chat itself or the server. */
const isSaid = ({ type, isLocal }: ImMessageRow) => !isLocal && type !== 'intimacyUpgrade';

const advice: Record<UnifyTipsType, (other: UserInfo) => [words: DeltaData[], trackedAs: string]> = {
  [UnifyTipsType.follow]: () => [tipWords.follow(), Link.privateMsgFollowLink2],
  [UnifyTipsType.faceVerified]: (other) => [tipWords.faceVerified(other), Link.privateMsgFaceVerifiedLink],
  [UnifyTipsType.uploadAvatar]: () => [tipWords.uploadAvatar(), Link.privateMsgUploadAvatarLink],
};
