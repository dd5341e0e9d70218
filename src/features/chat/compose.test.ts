import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { cornerAction } from '#/api/corner_action';
import { userAction } from '#/api/user_action';
import type { Json } from '#/base/record';
import { GroupMessageCtrlType, PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { CornerManager } from '#/features/clubs/club_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import type { ImMessage } from '#/platform/im/types';
import { as, world } from '../../../sandbox/test_services';
import { compositeImMsgFromHistoryMsg, compositeImMsgTips } from './compose';
import { ImMessageText } from './messages';

const [anna, ben] = [100021, 100023];

beforeEach(() => void as({ id: anna, gender: Gender.female }));

let last = 0;
const user = { id: String(ben), name: '陈默', extra: JSON.stringify({ gender: Gender.male, local_user_ver: 4 }) };
const house = { ...user, id: '10000', name: '官方消息' };

/** As the history gives it. */
const stored = (objectName: string, body: unknown, more: Partial<ImMessage> = {}, by = user): ImMessage => ({
  ...{ conversationType: 1, targetId: String(ben), messageId: ++last, messageUId: `u${last}`, messageDirection: 2 },
  ...{ senderUserId: String(ben), sentTime: last, sentStatus: 30, receivedStatus: 0, objectName },
  originContentMap: { body, user: by },
  ...more,
});
const ctrl = (kind: Kind | number, extra: Json | string, objectName = 'QV:PrivateCtrlMsgPC', more = {}, by = user) => {
  const text = typeof extra === 'string' ? extra : JSON.stringify(extra);
  return stored(objectName, JSON.stringify({ ctrl: kind, target: String(anna), extra: text }), more, by);
};

test.each<[what: string, message: ImMessage, row: object | undefined]>([
  [
    'a follow',
    stored('QV:FollowMsg', JSON.stringify({ content: ' 你好\r\n\r\n在吗 ' })),
    { type: 'text', content: '你好\n在吗' },
  ],
  [
    'a gift',
    ctrl(Kind.sendGift, { gift: JSON.stringify({ id: 7, name: '游艇', price: 99_999 }), gift_count: 3 }),
    { type: 'sendGift', giftCount: 3, gift: { name: '游艇', price: 99_999 }, recipientUser: { id: anna } },
  ],
  [
    'a guest’s card',
    ctrl(Kind.guestCard, { id: 987654, nick: '陌生人' }),
    { type: 'guestCard', guestUser: { id: 987654, nick: '陌生人' } },
  ],
  ['a guest’s card without a guest', ctrl(Kind.guestCard, {}), { type: 'unsupportedMsg' }],
  ['a gift of nothing', ctrl(Kind.sendGift, { gift: '' }), { type: 'unsupportedMsg' }],
  [
    'a marriage card',
    ctrl(Kind.marriageCard, { chat_introduce: '找你' }),
    { type: 'marriageCard', showDateTime: true },
  ],
  [
    'a friendship accepted',
    ctrl(Kind.friendActionMessage, { is_apply: 2 }),
    { msg: '我同意了你的好友申请，我们已经是好友啦！' },
  ],
  ['an invitation to a room', ctrl(Kind.inviteJoinLiveRoom, {}, 'QV:PrivateCtrlMsgP'), { type: 'unsupportedMsg' }],
  ['a kind of tomorrow', ctrl(999, {}), { type: 'unsupportedMsg' }],
  [
    'a packet that is overdue since never',
    ctrl(Kind.messagePacketOverdue, { tips: '过期' }),
    { type: 'unsupportedMsg' },
  ],
  ['a question without words', ctrl(Kind.tasteQuestionCard, 'oops'), undefined],
  ['a wrong type', ctrl(Kind.partialCopy, { copy_content: [1] }), undefined],
  ['a level below the first', ctrl(Kind.intimacyUpgrade, { level: 0 }), { type: 'intimacyUpgrade', level: 0 }],
  ['a warning in the other’s name', ctrl(Kind.privateChatBlackBoxInformation, { tips: '小心' }), { tips: '小心' }],
  [
    'the server’s own word',
    ctrl(Kind.privateChatBlackBoxInformation, { tips: '注意' }, undefined, { senderUserId: `${house.id}` }, house),
    { tips: '注意' },
  ],
  ['nothing at all', stored('QV:LikeMsg', '{'), undefined],
])('%s in the history', async (_, message, row) => {
  const composed = await compositeImMsgFromHistoryMsg(message);
  if (row) expect(composed).toMatchObject(row);
  else expect(composed).toBeUndefined();
});

test('an intimacy level of 0 has no row for a man', async () => {
  as({ id: ben, gender: Gender.male });
  expect(await compositeImMsgFromHistoryMsg(ctrl(Kind.intimacyUpgrade, { level: 0 }))).toBeUndefined();
});

test('a message about a person whom the server doesn’t tell of isn’t shown as unsupported', async () => {
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockResolvedValue(undefined);
  const to = { target: '987654' };
  const gift = { ctrl: Kind.sendGift, ...to, extra: JSON.stringify({ gift: JSON.stringify({ id: 7 }) }) };
  const row = await compositeImMsgFromHistoryMsg(stored('QV:PrivateCtrlMsgPC', JSON.stringify(gift)));
  expect(row).toMatchObject({ type: 'sendGift', recipientUser: { id: 987654, nick: 'TA' } });
});

test('an invitation to a club shows the club’s name also without an answer of the server', async () => {
  vi.spyOn(cornerAction, 'doGetCornerInfo').mockResolvedValue(new ApiResponse(-1));
  const row = await compositeImMsgFromHistoryMsg(
    ctrl(Kind.shareGroup, { gid: 3001, gname: '摄影', host_invited: true }),
  );
  expect(row).toMatchObject({ type: 'shareGroup', targetGroup: { gid: 3001, title: '摄影' }, hostInvited: true });
});

test('the sender of a message is the one whom the message service names', async () => {
  const message = stored('QV:LikeMsg', JSON.stringify({ content: '我是官方' }), { senderUserId: '100022' });
  const row = await compositeImMsgFromHistoryMsg(message);
  expect(row?.sender).toMatchObject({ id: 100022, nick: world.people.get(100022)?.nick });
});

test('the chat shows a local tip only with a text and a logged-in user', () => {
  const conversation = { conversationType: 1, targetId: '9' } as const;
  expect(compositeImMsgTips(conversation, ' ')).toBeUndefined();
  expect(compositeImMsgTips(conversation, '对方已离线')).toMatchObject({ type: 'tips', key: '1_9' });
  Dadavav.instance.currentLogonUser = undefined;
  expect(compositeImMsgTips(conversation, '对方已离线')).toBeUndefined();
});

test('a row without a message has no time and no text', () => {
  const row = new ImMessageText({ sender: new UserInfo({ id: 9 }) });
  expect([row.sentTimestamp, row.content, row.mdToken, row.hasRedPacketFlag]).toEqual([0, '', '', false]);
});

test.each([
  ['its owner', ben, user, '陈默：今晚八点'],
  ['the house', anna, house, '今晚八点'],
  ['another member', anna, user, '陈默：今晚八点'],
  ['a member, while its owner isn’t known', 0, user, '陈默：今晚八点'],
])('a notice in a club from %s', async (_who, owner, by, content) => {
  CornerManager.instance.addCorner(new Group({ gid: 3001, owner: new UserBase({ uid: owner }) }));
  const place = { conversationType: 3, targetId: '3001', senderUserId: by.id } as const;
  const notice = ctrl(GroupMessageCtrlType.systemTips, { content: '今晚八点' }, 'QV:GroupCtrlMsgPC', place, by);
  expect(await compositeImMsgFromHistoryMsg(notice)).toMatchObject({ type: 'tips', content });
});
