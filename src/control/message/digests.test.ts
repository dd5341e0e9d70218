/*
 * Compares the digest of control messages with the exact words a user reads, for many pairs of
 * object name and ctrl number. Each message goes through `decodeCustomMessageContent` first, so
 * the decoding is covered as well. Unless a case says otherwise, user 7 writes to user 3, who is
 * logged on as a woman, and one intimacy level is configured.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { IntimacyLevelModel } from '#/model/level';
import { UserInfo } from '#/model/user';
import { decodeCustomMessageContent } from './contents';

const config = DorvZTConfigManager.instance;
/**
 * Kept from before the first test, so that `afterEach` can put the real list back.
 */
const { intimacyLevelList } = config;

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 3, gender: Gender.female });
  config.intimacyLevelList = [
    IntimacyLevelModel.fromJson({ title: '初识', message_prefix: '快', message: '聊天', message_suffix: '吧' }),
  ];
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
  config.intimacyLevelList = intimacyLevelList;
});

const user = { id: '7', extra: '{"gender":1}' };
/**
 * An empty text means a message without parameters, which several kinds word differently from one
 * whose parameters are there.
 */
const digest = (objectName: string, ctrl: number | undefined, extra: object | string = '', target = '3') =>
  decodeCustomMessageContent(objectName, { body: { ctrl, extra, target }, user })?.conversationDigest();

const [PLAIN, P, PC] = ['QV:PrivateCtrlMsg', 'QV:PrivateCtrlMsgP', 'QV:PrivateCtrlMsgPC'];
const APPLY = '我申请添加你为好友了，快同意下吧！';
/**
 * The empty span in the middle has no `insert` and must add nothing to the words.
 */
const tip = { sendData: [{ insert: '你送了' }, {}, { insert: '花' }], receivedData: [{ insert: '收到花' }] };

// A number that is known but has no words reads as empty, such as 47; one that isn't known, such
// as 72, reads as unsupported, but only under object names whose messages stay in the
// conversation.
test.each<[string, number | undefined, object | string, string]>([
  [PLAIN, 7, '', '送了一个礼物'],
  [PLAIN, 10, '', '亲，有现金奖励待领取哟'],
  [P, 10, { count: 50 }, '亲，收到2.00元'],
  [PC, 11, {}, '你没有及时回复对方的搭讪消息，礼物已被退回'],
  [PLAIN, 16, '', '你还没关注我呢！快关注下，下次有了适合的异性我好介绍给你'],
  [PC, 16, '', '你还没加我的粉丝团呢！快加入下，下次有了适合的异性我好介绍给你'],
  [PC, 16, { inviter_msg: '来吧' }, '来吧'],
  [PC, 26, '', APPLY],
  [PC, 26, { is_apply: 2 }, '我同意了你的好友申请，我们已经是好友啦！'],
  [PC, 26, { msg: '加我' }, '加我'],
  [PC, 29, '', '亲密度升级啦'],
  [PC, 29, { level: 0 }, '[对方发来搭讪红包]'],
  [PC, 29, { level: 1 }, '恋爱段位升级为【初识】快聊天吧'],
  [PC, 29, { level: 2 }, '亲密度升级啦'],
  [PC, 31, '', '有一条新的消息'],
  [PC, 49, { taste_question_card_model: '{"text":"猫还是狗？"}' }, '[问题] 猫还是狗？'],
  [PC, 49, { taste_question_card_model: 'oops' }, '趣味问答'],
  [PC, 60, { gname: '杭州' }, '我邀请你加入杭州'],
  [PC, 65, tip, '收到花'],
  [PC, 65, { sendData: 3 }, ''],
  [P, 68, '', '她最近发布了动态'],
  [P, 47, '', ''],
  [PLAIN, 80, '', ''],
  [PLAIN, undefined, '', ''],
  [P, 72, '', '暂不支持的消息类型'],
  [PC, -1, '', '暂不支持的消息类型'],
  ['QV:GroupCtrlMsg', 5, { content: 'x' }, '叮，有新的系统消息'],
  ['QV:GroupCtrlMsgPC', 5, { target_user_list: [2, 3] }, '叮，有新的系统消息'],
  ['QV:GroupCtrlMsgPC', 5, { target_user_list: [1, 2] }, ''],
  ['QV:GroupCtrlMsgPC', 9, '', ''],
  ['QV:GroupCtrlMsgPersisted', 9, '', '给你送了一个礼物'],
  ['QV:GroupCtrlMsgPersisted', 10, '', '暂不支持的消息类型'],
  ['QV:RoomCtrlMsg', 8, '', ''],
])('%s %s %j reads "%s"', (objectName, ctrl, extra, words) => {
  expect(digest(objectName, ctrl, extra)).toBe(words);
});

test('who gets a tip reads other words than who sent it', () => {
  expect(digest(PC, 65, tip, '7')).toBe('你送了花');
  Dadavav.instance.currentLogonUser = undefined;
  // Without a logged-on user nobody can tell which side is reading, so there are no words.
  expect(digest(PC, 65, tip)).toBe('');
});
