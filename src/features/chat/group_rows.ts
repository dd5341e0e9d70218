import { type Json, text } from '#/base/record';
import { settings } from '#/config/settings';
import { GroupMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { GroupMessageCtrl } from '#/control/message/messages';
import { toldGift } from '#/control/told_gift';
import { Dadavav } from '#/model/dadavav';
import * as rows from './messages';
import { asGiven, type Composed, guestCard, placeIn, receiverOf, userOf } from './private_rows';

interface Told extends Pick<GroupMessageCtrl, 'sender' | 'rcMsg'> {
  target?: string;
  extra: Json;
}

/** What the members of a group or club read about a control message. */
export const groupRows: Partial<Record<Kind, (told: Told) => Composed | Promise<Composed>>> = {
  [Kind.joinGroup]: async (of) => tip(of, `${await nickOf(of)}加入了群聊`),
  [Kind.leaveGroup]: async (of) => tip(of, `${await nickOf(of)}退出了群聊`),
  async [Kind.kickOutGroup](of) {
    const user = await userOf(of.target, 'im_group_kickout');
    return user ? tip(of, `${await authorIn(of)}${user.nick}被移出了群聊`) : null;
  },
  async [Kind.sendGift]({ extra, target, ...of }) {
    const recipientUser = await receiverOf(target, 'im_group_gift');
    const row = rows.ImMessageSendGift.fromJson(extra, { ...of, recipientUser });
    return recipientUser && row.gift?.id ? asGiven(row, row.gift) : undefined;
  },
  [Kind.guestCard]: guestCard,
  async [Kind.systemTips](of) {
    const { extra } = of;
    if (!Object.keys(extra).length) return;
    return isForMe(extra) ? tip(of, (await authorIn(of)) + text('').read(extra.content ?? '')) : null;
  },
  async [Kind.sendGiftTips](of) {
    const { extra, sender, rcMsg } = of;
    if (!isForMe(extra)) return null;
    const row = rows.ImMessageSendGiftTip.fromJson(extra, { sender, rcMsg });
    row.content = (await authorIn(of)) + row.content;
    return row.gift?.id ? Object.assign(row, { gift: await toldGift(row.gift) }) : undefined;
  },
  [Kind.roomCard]: ({ extra, sender, rcMsg }) =>
    Object.keys(extra).length ? new rows.ImMessageRoomCard({ sender, rcMsg, roomInfo: placeIn(extra) }) : undefined,
  [Kind.joinCorner]({ target, sender, rcMsg }) {
    const cornerId = Number(target);
    if (!target || !Number.isInteger(cornerId)) throw new TypeError(`${target} is no club`);
    return new rows.ImMessageJoinCorner({ sender, rcMsg, cornerId });
  },
};

const tip = ({ sender, rcMsg }: Told, content: string) => new rows.ImMessageTips({ sender, rcMsg, content });

/** By the server's word: he may have sent another name. */
const nickOf = async ({ sender: { id, nick } }: Told) => (await userOf(id, 'im_group_ctrl'))?.nick ?? nick;

/** Unless the house has sent a notice, its sender's name stands before it: a club's owner could pose as the house, too. */
const authorIn = async (of: Told) =>
  settings.serverAccounts.includes(Number(of.rcMsg.senderUserId)) ? '' : `${await nickOf(of)}：`;

/** An empty list means everybody. */
function isForMe({ target_user_list: meant = [] }: Json): boolean {
  return (
    !Array.isArray(meant) || !meant.length || meant.map(Number).includes(Dadavav.instance.currentLogonUser?.id ?? 0)
  );
}
