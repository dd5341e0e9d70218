import { activityAction } from '#/api/activity_action';
import { cornerAction } from '#/api/corner_action';
import { dynamicAction } from '#/api/dynamic_action';
import { maidianApi } from '#/api/maidian';
import { isInGroup } from '#/api/user/standing';
import { userAction } from '#/api/user_action';
import { type Json, text } from '#/base/record';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { idIn, type PrivateMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import { Group } from '#/model/group';
import type { DynamicInfo } from '#/model/moment';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import * as rows from './messages';

/** `hidden`: this user sees no row. Undefined: the message lacks something that its row needs. */
export type Composed = rows.ImMessageRow | 'hidden' | undefined;

interface Told extends Pick<PrivateMessageCtrl, 'sender' | 'rcMsg'> {
  target?: string;
  extra: Json;
}

/** The rows of control messages in a private chat, by kind. */
export const privateRows: Partial<Record<Kind, (told: Told) => Composed | Promise<Composed>>> = {
  async [Kind.sendGift]({ extra, target, ...of }) {
    const recipientUser = await receiverOf(target, 'im_private_gift');
    const row = rows.ImMessageSendGift.fromJson(extra, { ...of, recipientUser });
    return recipientUser && row.gift?.id ? row : undefined;
  },
  async [Kind.sendFreeGift]({ extra, target, ...of }) {
    const other = await userOf(target, 'im_private_free_gift');
    const row = rows.ImMessageSendFreeGift.fromJson(extra, of);
    if (!other || !row.gift) return;
    row.giftStatus = await freeGiftStatus(Number(of.rcMsg.targetId));
    return row;
  },
  [Kind.messagePacketReceived]: rowFrom(rows.ImMessagePacketReceived),
  [Kind.messagePacketOverdue]: rowFrom(rows.ImMessagePacketOverdue, ({ tips, overdueTime }) => tips && overdueTime),

  [Kind.privateChatBlackBoxInformation]: rowFrom(rows.ImPrivateChatBlackBoxInformation, ({ tips }) => tips),
  [Kind.privateChatTipMessage]: rowFrom(rows.ImPrivateChatTipMessage, ({ tips }) => tips),
  [Kind.chatMakeFriends]: rowFrom(rows.ImPrivateChatMakeFriendsMessage),
  [Kind.unifyTips]: rowFrom(rows.ImMessageUnifyTips),

  [Kind.guestCard]: guestCard,
  [Kind.friendActionMessage]({ extra, ...of }) {
    const isApplying = (extra.is_apply ?? 1) === 1;
    const otherwise = isApplying ? '我申请添加你为好友了，快同意下吧！' : '我同意了你的好友申请，我们已经是好友啦！';
    const msg = text(otherwise).read(extra.msg ?? otherwise);
    return msg && hasFields(extra) ? new rows.ImMsgFriendAction({ ...base(of), msg }) : undefined;
  },
  [Kind.friendInfoCard]: (of) => new rows.ImMsgFriendInfoCard(base(of)),
  [Kind.marriageCard]: rowFrom(rows.ImMessageMarriageCard, ({ chatIntroduce }) => chatIntroduce),
  [Kind.intimacyUpgrade]({ extra, ...of }) {
    if (!hasFields(extra)) return;
    const row = rows.ImMessageIntimacyUpgrade.fromJson(extra, of);
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    return row.level <= 0 && isMan ? 'hidden' : row;
  },
  [Kind.applicationWechat]: (of) => new rows.ImMessageApplicationWechat(base(of)),
  [Kind.partialCopy]: rowFrom(rows.ImMessagePartialCopy),
  [Kind.activeMedal]: ({ extra, ...of }) =>
    hasFields(extra)
      ? new rows.ImMessageActiveMedal({ ...base(of), medal: decodeExtraJson(String(extra.medal ?? '')) })
      : undefined,
  [Kind.tasteQuestionCard]: rowFrom(rows.ImMessageTasteQuestionCard, ({ tasteQuestionCardModel: card }) => card),
  [Kind.labourDayed]: rowFrom(rows.ImMsgLabourDayedInfoCard),
  [Kind.deleteCloseFriend]: rowFrom(rows.DeleteCloseFriendMessage),
  async [Kind.dynamicTips](of) {
    const dynamicInfo = await latestMoment(of.sender.id);
    maidianApi.upload('ruoyindao_baoguang', 'click', { type: 'prite_dynamiccard' });
    return new rows.ImMessageDynamicTips({ ...base(of), dynamicInfo });
  },
  [Kind.companyRoomVideoCallRecord]: ({ extra, ...of }) => rows.ImMessageCompanyRoomVideoCallRecord.fromJson(extra, of),

  async [Kind.inviteJoinGroup]({ extra, ...of }) {
    if (!hasFields(extra)) return;
    const answer = await userAction.doCheckUserInGroup(of.sender.id);
    const row = rows.ImMessageJoinGroup.fromJson(extra, { ...of, isInGroup: isInGroup(answer) });
    return row.inviterMsg ? row : undefined;
  },
  async [Kind.shareGroup]({ extra, ...of }) {
    const { gid = 0, gname } = extra;
    const answer = await cornerAction.doGetCornerInfo(Number(gid));
    // Without an answer the card shows the name alone.
    const targetGroup = answer.isUnknown ? Group.fromJson({ gid, gname }) : answer.read((data) => Group.fromJson(data));
    return targetGroup?.gid ? rows.ImMessageGroupShared.fromJson(extra, { ...of, targetGroup }) : undefined;
  },
  [Kind.playRoomShared]: ({ extra, ...of }) =>
    hasFields(extra) ? new rows.ImMessagePlayRoomShared({ ...base(of), roomInfo: placeIn(extra) }) : undefined,
  [Kind.chatRoomShared]: ({ extra, ...of }) =>
    hasFields(extra) ? new rows.ImMessageChatRoomShared({ ...base(of), roomInfo: placeIn(extra) }) : undefined,
  [Kind.h5Share]: ({ extra, ...of }) => rows.ImMessageH5SharedMessage.fromJson(extra, of),
  [Kind.loveShared]: ({ extra, ...of }) => rows.ImMessageLoveSharedMessage.fromJson(extra, of),
};

/** Whether a control message says anything beyond its kind. */
export const hasFields = (extra: Json) => Object.keys(extra).length > 0;

const base = ({ sender, rcMsg }: Pick<Told, 'sender' | 'rcMsg'>) => ({ sender, rcMsg });

type RowClass<R> = (new () => R) & { fromJson<T>(this: new () => T, json: Json, known: Partial<T>): T };

/** For rows made from the extra alone. `has`: whether it tells what the row needs. */
function rowFrom<R extends rows.ImMessageRow>(type: RowClass<R>, has: (row: R) => unknown = () => true) {
  return ({ extra, sender, rcMsg }: Told): Composed => {
    if (!hasFields(extra)) return;
    const row = type.fromJson(extra, { sender, rcMsg } as Partial<R>);
    return has(row) ? row : undefined;
  };
}

/** The extra is the guest's record. */
export function guestCard({ extra, sender, rcMsg }: Told): Composed {
  const guestUser = UserInfo.fromJson(extra);
  return guestUser.id > 0 ? new rows.ImMessageGuestCard({ sender, rcMsg, guestUser }) : undefined;
}

/** The receiver of a gift, named "TA" if the server doesn't answer. */
export const receiverOf = async (target: string | undefined, source: string) =>
  (await userOf(target, source)) ?? (Number(target) > 0 ? new UserInfo({ id: Number(target), nick: 'TA' }) : undefined);

export const userOf = (user: unknown, source = 'im_private_ctrl') =>
  UserCacheManager.instance.loadUserInfo(idIn(user), { source });

/** Only the ids of a room are read from messages. */
export const placeIn = ({ room_id = '', room_type = '', game_type = '', live_id = '' }: Json) =>
  RoomInfo.fromJson({ room_id, room_type, game_type, live_id });

/** The status of the free gift between the user and another. Undefined if the server doesn't answer. */
export async function freeGiftStatus(other: number): Promise<number | undefined> {
  const answer = await activityAction.doQueryNewUserFemaleGetGiftState(other);
  return answer?.errorCode === 0 ? answer.readOr(0, ({ status }) => Number(status ?? 0)) : undefined;
}

const WEEK = 7 * 86_400_000;

/** A user's latest moment of the last 7 days with a picture. */
export async function latestMoment(uid: number): Promise<DynamicInfo | undefined> {
  const posts = await dynamicAction.doGetUserTimelineMap(uid);
  const since = Dadavav.instance.getServerTimestampInMilliseconds() - WEEK;
  return posts?.find(({ createAt = 0, content }) => createAt * 1000 >= since && content?.pictures.length);
}
