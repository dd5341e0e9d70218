/*
 * Turns the control messages of a club's chat into rows, through a table with one function for
 * each kind it handles. A function gives a row, or a promise of one where a user must be loaded
 * first. It gives 'hidden' if a notice is meant for others or the member it names can't be found,
 * and undefined if the data are too poor for a row.
 */
import { type Json, text } from '#/base/record';
import { settings } from '#/config/settings';
import { GroupMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { GroupMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import * as rows from './messages';
import { type Composed, guestCard, hasFields, placeIn, receiverOf, userOf } from './private_rows';

/**
 * `target` is a user's id for kicks and gifts but a club's id for `joinCorner`. `extra` comes
 * unchecked, so the functions test it before they rely on it.
 */
interface Told extends Pick<GroupMessageCtrl, 'sender' | 'rcMsg'> {
  target?: string;
  extra: Json;
}

/** The rows of control messages in a club's chat. */
export const groupRows: Partial<Record<Kind, (told: Told) => Composed | Promise<Composed>>> = {
  [Kind.joinGroup]: (of) => tip(of, `${of.sender.nick}加入了群聊`),
  [Kind.leaveGroup]: (of) => tip(of, `${of.sender.nick}退出了群聊`),
  async [Kind.kickOutGroup](of) {
    const user = await userOf(of.target, 'im_group_kickout');
    // From a member A about B this reads 'A：B被移出了群聊'; from a server account only 'B被移出了群聊'.
    return user ? tip(of, `${authorIn(of)}${user.nick}被移出了群聊`) : 'hidden';
  },
  async [Kind.sendGift]({ extra, target, ...of }) {
    const recipientUser = await receiverOf(target, 'im_group_gift');
    const row = rows.ImMessageSendGift.fromJson(extra, { ...of, recipientUser });
    // Both a known receiver and a gift with an id other than 0 are needed, since the card shows
    // the names of both.
    return recipientUser && row.gift?.id ? row : undefined;
  },
  [Kind.guestCard]: guestCard,
  [Kind.systemTips](of) {
    const { extra } = of;
    if (!hasFields(extra)) return;
    return isForMe(extra) ? tip(of, authorIn(of) + text('').read(extra.content ?? '')) : 'hidden';
  },
  [Kind.sendGiftTips](of) {
    const { extra, sender, rcMsg } = of;
    if (!isForMe(extra)) return 'hidden';
    const row = rows.ImMessageSendGiftTip.fromJson(extra, { sender, rcMsg });
    // The name can be put in front only now, as `fromJson` takes the content from `extra`.
    row.content = authorIn(of) + row.content;
    return row.gift?.id ? row : undefined;
  },
  [Kind.roomCard]: ({ extra, sender, rcMsg }) =>
    hasFields(extra) ? new rows.ImMessageRoomCard({ sender, rcMsg, roomInfo: placeIn(extra) }) : undefined,
  [Kind.joinCorner]({ target, sender, rcMsg }) {
    const cornerId = Number(target);
    // The test for an empty `target` is needed besides the one for whole numbers: `Number('')` is
    // 0, which would pass as a club. '12' gives 12, while '12a' gives NaN and throws.
    if (!target || !Number.isInteger(cornerId)) throw new TypeError(`${target} is no club`);
    return new rows.ImMessageJoinCorner({ sender, rcMsg, cornerId });
  },
};

const tip = ({ sender, rcMsg }: Told, content: string) => new rows.ImMessageTips({ sender, rcMsg, content });

/** Notices begin with the sender's name, unless the server has sent them. */
const authorIn = ({ sender, rcMsg }: Told) =>
  settings.serverAccounts.includes(Number(rcMsg.senderUserId)) ? '' : `${sender.nick}：`;

/** An empty list means everybody. */
function isForMe({ target_user_list: meant = [] }: Json): boolean {
  // A list that is missing or no array also means everybody. Ids may come as strings: ['8', '9']
  // becomes [8, 9] and so matches user 8.
  return (
    !Array.isArray(meant) || !meant.length || meant.map(Number).includes(Dadavav.instance.currentLogonUser?.id ?? 0)
  );
}
