/*
 * Finds the words for a control message in tables: the object name picks a table, the ctrl number
 * an entry, and the entry is a phrase or a function of the message's parameters. `ctrlDigest` does
 * the lookup and catches what such a function throws. Private and group messages each have a base
 * table, which single object names extend or override. Some words depend on who is logged on and
 * on the configured intimacy levels, so two users can read the same message differently.
 */
import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { Gender } from '#/model/gender';
import { ConvertUtil } from '#/utils/common_util';
import { heOrShe } from '#/utils/user_texts';
import type { CtrlContent } from './contents';
import { GroupMessageCtrlType as Group, PrivateMessageCtrlType as Private } from './ctrl_types';
import { compositeSenderFromRCSender } from './sender';

/** A fixed phrase, or one made of what the message says. */
type Digest = string | ((extra: Json, message: CtrlContent) => string);
/**
 * Partial, because a number may have no entry; `ctrlDigest` then gives an empty text.
 */
type Digests = Partial<Record<number, Digest>>;

/** The text under the key. */
const told =
  (key: string, otherwise = ''): Digest =>
  (extra) =>
    String(extra[key] ?? otherwise);

const APPLY = '我申请添加你为好友了，快同意下吧！';
const RETURNED = '你没有及时回复对方的搭讪消息，礼物已被退回';
/**
 * Used under 'QV:PrivateCtrlMsg' only; the other private object names keep `JOIN_CLUB` from the
 * base table.
 */
const FOLLOW = '你还没关注我呢！快关注下，下次有了适合的异性我好介绍给你';
const JOIN_CLUB = '你还没加我的粉丝团呢！快加入下，下次有了适合的异性我好介绍给你';

const ofPrivate: Digests = {
  [Private.sendGift]: '送了一个礼物',
  [Private.guestCard]: '亲，给你介绍一个优质嘉宾哟',
  // The raw `extra` decides whether there is an amount at all, since a missing `count` has already
  // become 1 here.
  [Private.messagePacketReceived]: ({ count = 1 }, { extra }) =>
    extra ? `亲，收到${ConvertUtil.convertWithUnitYuan(Number(count))}` : '亲，有现金奖励待领取哟',
  [Private.messagePacketOverdue]: told('tips', RETURNED),
  [Private.inviteJoinGroup]: told('inviter_msg', JOIN_CLUB),
  // A `msg` wins over both phrases. Without it, a missing `is_apply` counts as 1, an application,
  // and a 2 reads as accepted.
  [Private.friendActionMessage]: ({ msg, is_apply: isApply = 1 }) =>
    String(msg ?? (isApply === 1 ? APPLY : '我同意了你的好友申请，我们已经是好友啦！')),
  [Private.marriageCard]: '征婚卡',
  [Private.intimacyUpgrade]: intimacy,
  [Private.applicationWechat]: '微信交换申请',
  [Private.partialCopy]: ({ full_content: text = '' }, { extra }) => (extra ? String(text) : '有一条新的消息'),
  [Private.privateChatBlackBoxInformation]: told('tips'),
  [Private.sendFreeGift]: '[有礼物待领取]',
  [Private.playRoomShared]: '心愿大厅邀请',
  [Private.companyRoomVideoCallRecord]: '[视频通话]',
};

const ofGroups: Digests = {
  [Group.sendGift]: '叮，有人送了个礼物',
  [Group.guestCard]: '叮，有新人加入了相亲群',
  // Without a list the tip is for everybody; with [1, 2], user 3 reads nothing.
  [Group.systemTips]: ({ target_user_list: meant = [] }, { extra }) =>
    extra && isForMe(meant) ? '叮，有新的系统消息' : '',
  [Group.joinCorner]: '叮，有新人加入',
};

/** By object name. What isn't listed has no words. */
const digests: Record<string, Digests> = {
  'QV:PrivateCtrlMsg': { ...ofPrivate, [Private.inviteJoinGroup]: told('inviter_msg', FOLLOW) },
  'QV:PrivateCtrlMsgP': {
    ...ofPrivate,
    [Private.privateChatTipMessage]: told('tips'),
    [Private.chatMakeFriends]: told('text_content'),
    // The pronoun depends on the sender, whose record must first be turned into a user.
    [Private.dynamicTips]: (_, { sendUserInfo }) =>
      `${heOrShe(compositeSenderFromRCSender(sendUserInfo))}最近发布了动态`,
  },
  'QV:PrivateCtrlMsgPC': {
    ...ofPrivate,
    [Private.friendInfoCard]: '让我们开始聊天吧',
    [Private.activeMedal]: '集齐勋章',
    [Private.tasteQuestionCard]: question,
    [Private.chatRoomShared]: '聊天室邀请',
    [Private.labourDayed]: '牵手邀请',
    [Private.deleteCloseFriend]: told('content', '我和你解除了密友关系，我们有机会再续前缘吧！'),
    [Private.loveShared]: '520一起去旅行',
    [Private.shareGroup]: ({ gname = '' }) => `我邀请你加入${gname}`,
    [Private.h5Share]: told('title', '一起来玩啊'),
    [Private.unifyTips]: richTip,
  },
  'QV:GroupCtrlMsg': ofGroups,
  'QV:GroupCtrlMsgPersisted': { ...ofGroups, [Group.sendGiftTips]: '给你送了一个礼物' },
  'QV:GroupCtrlMsgPC': ofGroups,
};

/** Kinds that stay in a conversation, whether or not this app knows them. */
const kept: Record<string, object> = {
  'QV:PrivateCtrlMsgP': Private,
  'QV:PrivateCtrlMsgPC': Private,
  'QV:GroupCtrlMsgPersisted': Group,
  'QV:GroupCtrlMsgPC': Group,
};

/** One line that stands for a control message where the message itself isn't shown. Never fails. */
export function ctrlDigest(message: CtrlContent): string {
  // A message without a number gets -1, which no kind has, so it is treated like an unknown one.
  const { objectName, ctrl = -1 } = message;
  const known = kept[objectName];
  // Must come before the lookup below, which can't tell an unknown kind from a known one without
  // words: both would read as empty.
  if (known && !(ctrl in known)) return '暂不支持的消息类型';
  const digest = digests[objectName]?.[ctrl] ?? '';
  if (typeof digest === 'string') return digest;
  try {
    return digest(message.extraMap, message);
  } catch (error) {
    Logger.error(`digest of ${objectName} ${ctrl} failed with ${error}`);
    return '';
  }
}

/** An empty list means everybody. */
function isForMe(meant: unknown): boolean {
  // Ids in the list are compared as numbers, so 3 and "3" both mean user 3. A value that isn't a
  // list is meant for nobody.
  const me = Dadavav.instance.currentLogonUser?.id;
  return Array.isArray(meant) && (!meant.length || meant.some((id) => Number(id) === me));
}

/**
 * Only a woman reads of the red packet, and only at level 0 with parameters present. In other
 * cases level 0 finds no configured level and falls back to the general phrase.
 */
function intimacy({ level = 0 }: Json, { extra }: CtrlContent): string {
  if (extra && level === 0 && Dadavav.instance.currentLogonUser?.gender === Gender.female) return '[对方发来搭讪红包]';
  return levelWords(Number(level)).join('') || '亲密度升级啦';
}

/** That two people have reached a new level, and what it brings them. Empty for a level that isn't configured. */
export function levelWords(level: number): string[] {
  // Levels count from 1 and the list from 0: level 1 reads index 0, while level 0 reads index -1,
  // which is undefined.
  const reached = DorvZTConfigManager.instance.intimacyLevelList[level - 1];
  if (!reached) return [];
  const { title = '', messagePrefix = '', message = '', messageSuffix = '' } = reached;
  // Two separate parts, which `intimacy` joins. With the title 初识 and the pieces 快, 聊天 and 吧, the
  // second part is 快聊天吧.
  return [`恋爱段位升级为【${title}】`, messagePrefix + message + messageSuffix];
}

/**
 * The card is itself JSON text within the parameters. One that can't be read has no `text` and
 * gets the general phrase.
 */
function question({ taste_question_card_model: card }: Json): string {
  const { text } = decodeExtraJson(String(card ?? ''));
  return text ? `[问题] ${text}` : '趣味问答';
}

/** The two users read different words. */
function richTip({ sendData, receivedData }: Json, { target }: CtrlContent): string {
  const me = Dadavav.instance.currentLogonUser?.id;
  if (!target || !me) return '';
  // The target is a text, so the id is compared as one. The receiver falls back to the sender's
  // words if there are none for him.
  const spans = (String(me) === target && receivedData) || sendData;
  // Spans without an `insert`, or that are no records, add nothing; `sendData: 3` is no list and
  // gives an empty text.
  return Array.isArray(spans) ? spans.map((span) => (isMap(span) ? (span.insert ?? '') : '')).join('') : '';
}
