import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import { QvRoomCtrlMessage } from '#/control/message/contents';
import {
  GroupMessageCtrlType,
  PrivateMessageCtrlType as Kind,
  RoomMessageCtrlType,
} from '#/control/message/ctrl_types';
import { sendRoomCtrlMessage } from '#/control/message/sending';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import type { Group } from '#/model/group';
import type { DeltaData } from '#/model/rich_text';
import { RoomInfo } from '#/model/room';
import type { TasteQuestionCardModel } from '#/model/taste_question';
import type { UserInfo } from '#/model/user';
import { setSendQuestionIdByUserId } from '#/utils/prefs/match';
import * as rows from './messages';
import { linkTo, Messenger } from './messenger';
import { showSent } from './send';

type Of = Pick<rows.ImMessageBase, 'sender' | 'rcMsg'>;

// Cards are sent without asking the server. Each function gives the card's row.

interface OutgoingCard<R> {
  kind: Kind;
  to: UserInfo;
  extra: Json;
  /** The text of the push; none if missing. */
  push?: string;
  /** What a tap on the push opens. */
  link?: string;
  row: (of: Of) => R;
}

async function send<R extends rows.ImMessageRow>({ kind, to, extra, push, link, row }: OutgoingCard<R>) {
  const data = link ?? linkTo('im_screen', { target_id: Dadavav.instance.currentLogonUser?.id });
  const message = await Messenger.sendPrivatePersistedCountedCtrlMessage(
    kind,
    to,
    JSON.stringify(extra),
    push === undefined ? {} : { content: push, data, forceCarryPush: true },
  );
  return showSent(message, row);
}

const named = (words: string) => `${Dadavav.instance.currentLogonUser?.nick}:${words}`;
const given = (gift: GiftModel, count = 1) => ({ gift: JSON.stringify(gift), gift_count: count });

export const sendPrivateGiftCtrlMsg = (to: UserInfo, gift: GiftModel, giftCount = 1) =>
  send({
    kind: Kind.sendGift,
    to,
    extra: given(gift, giftCount),
    push: named('送了一个礼物'),
    row: (of) => new rows.ImMessageSendGift({ ...of, recipientUser: to, gift, giftCount }),
  });

export const sendPrivateFreeGiftCtrlMsg = (to: UserInfo, gift: GiftModel) =>
  send({
    kind: Kind.sendFreeGift,
    to,
    extra: given(gift),
    push: named('送了一个礼物'),
    row: (of) => new rows.ImMessageSendFreeGift({ ...of, gift, giftStatus: 0 }),
  });

/** Sends a tip with different words for the user and the receiver. */
export const sendPrivateUnifyTipsCtrlMsg = (to: UserInfo, sendData: DeltaData[], receivedData: DeltaData[]) =>
  send({
    kind: Kind.unifyTips,
    to,
    extra: { sendData, receivedData },
    row: (of) => new rows.ImMessageUnifyTips({ ...of, sendData, receivedData }),
  });

export function sendPrivateSharedRoomMsg(to: UserInfo, roomInfo: RoomInfo) {
  const { roomId = '', liveId = '', roomType = '' } = roomInfo;
  const gameType = roomInfo.gameType || 'auction';
  const extra = { room_id: roomId, live_id: liveId, room_type: roomType, game_type: gameType };
  const [kind, Row] =
    roomType === 'ROOMCHAT'
      ? ([Kind.chatRoomShared, rows.ImMessageChatRoomShared] as const)
      : ([Kind.playRoomShared, rows.ImMessagePlayRoomShared] as const);
  // The sender's own card shows the same.
  const row = (of: Of) => new Row({ ...of, roomInfo: new RoomInfo({ ...roomInfo, gameType }) });
  return send<rows.ImMessageRow>({ kind, to, extra, push: named('发来了邀请'), row });
}

export function sendPrivateSharedGroupMsg(to: UserInfo, group: Group, hostInvited: boolean) {
  const { gid, title: gname } = group;
  const invited_id = Dadavav.instance.currentLogonUser?.id;
  return send({
    kind: Kind.shareGroup,
    to,
    extra: { gid, host_invited: hostInvited, gname },
    push: named(`邀请你加入${gname}`),
    link: linkTo('corner/index', { gid, host_invited: hostInvited, invited_id }),
    row: (of) => new rows.ImMessageGroupShared({ ...of, targetGroup: group, hostInvited }),
  });
}

export function sendPrivateH5CustomSharedMsg(to: UserInfo, share: Json) {
  const shareData = { ...share, targetid: to.id, targetname: to.nick };
  return send({
    kind: Kind.h5Share,
    to,
    extra: shareData,
    push: String(share.title ?? ''),
    row: (of) => new rows.ImMessageH5SharedMessage({ ...of, shareData }),
  });
}

export async function sendTasteQuestionCardMsg(to: UserInfo, card: TasteQuestionCardModel) {
  const me = Dadavav.instance.currentLogonUser?.id;
  setSendQuestionIdByUserId(to.id, card.id);
  const answer = (id: number) => card.answers.find((one) => one?.id === id)?.text ?? '';
  maidianApi.upload('anonymous_question_card_click', 'click', {
    uid: String(me),
    to_uid: String(to.id),
    question: card.text,
    type: 'question',
    answer1: answer(card.ownerQuestion),
    answer2: answer(card.otherQuestion),
  });
  const row = await send({
    kind: Kind.tasteQuestionCard,
    to,
    extra: { taste_question_card_model: JSON.stringify(card), inno_msg_scene: 1 },
    push: named('发来了趣味问答'),
    link: linkTo('match_im_screen', { target_id: me }),
    row: (of) => new rows.ImMessageTasteQuestionCard({ ...of, tasteQuestionCardModel: card }),
  });
  // Only for the server's statistics.
  if (row) void userAction.doCheckMessage('text', '1', 'private', { toUserId: to.id, msgToken: '', innoMsgScene: 2 });
  return row;
}

export function sendDeleteCloseFriendMsg(to: UserInfo) {
  const content = '我和你解除了密友关系，我们有机会再续前缘吧！';
  return send({
    kind: Kind.deleteCloseFriend,
    to,
    extra: { content },
    push: content,
    row: (of) => new rows.DeleteCloseFriendMessage({ ...of, content }),
  });
}

export async function sendGroupGiftCtrlMsg(to: UserInfo, group: Group, gift: GiftModel) {
  const extra = JSON.stringify(given(gift));
  const message = await Messenger.sendGroupPersistedCountedCtrlMessage(
    GroupMessageCtrlType.sendGift,
    `${to.id}`,
    group,
    extra,
  );
  return showSent(message, (of) => new rows.ImMessageSendGift({ ...of, recipientUser: to, gift, giftCount: 1 }));
}

/** Without the records of the people in the room, since all members can read the message. */
export async function sendGroupRoomCardCtrlMsg(roomInfo: RoomInfo, group: Group) {
  const { creatorId: owner } = roomInfo;
  const extra = JSON.stringify(new RoomInfo({ ...roomInfo, owner, creator: undefined, linkUser: undefined }));
  const message = await Messenger.sendGroupPersistedCountedCtrlMessage(
    GroupMessageCtrlType.roomCard,
    String(group.gid),
    group,
    extra,
  );
  return showSent(message, (of) => new rows.ImMessageRoomCard({ ...of, roomInfo }));
}

/** Tells the members of a club that the user has entered it. */
export async function sendGroupEnterCornerCtrlMsg({ roomId }: Group) {
  if (!roomId) return null;
  const content = new QvRoomCtrlMessage({ ctrl: RoomMessageCtrlType.enterCorner, target: roomId, extra: '{}' });
  return sendRoomCtrlMessage(roomId, content);
}
