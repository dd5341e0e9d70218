import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { emiter } from '#/base/events';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveInfoModel } from '#/model/live_info';
import { DynamicInfo } from '#/model/moment';
import { TaskNotificationModel } from '#/model/task';
import { UserInfo } from '#/model/user';
import { FaceInfo } from '#/model/user_details';
import { TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import { ChatController } from '../chat_controller';
import { ImMessageText } from '../messages';
import * as rows from '../private_rows';
import { ChatRelation } from '../relation/chat_relation';
import { tipWords } from './tip_words';

const me = 7;
let other = 100;
let chat: ChatController;
let sent: number;

beforeEach(() => {
  vi.useFakeTimers();
  sent = 0;
  other++; // tips are stored for each user
  Dadavav.instance.currentLogonUser = new UserInfo({ id: me, gender: Gender.male, session: 's' });
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(imClient, 'sendReadReceipt').mockResolvedValue(0);
  vi.spyOn(friendAction, 'doGetRelationWithUser').mockResolvedValue(0);
});
afterEach(() => {
  chat?.end();
  Dadavav.instance.currentLogonUser = undefined;
  vi.useRealTimers();
});

const said = (from: number) => {
  const id = ++sent;
  const rcMsg = { conversationType: 1, targetId: `${other}`, messageId: id, messageUId: `${other} ${id}` } as ImMessage;
  Object.assign(rcMsg, { senderUserId: `${from}`, sentTime: Date.now() + id, objectName: 'RC:TxtMsg' });
  return new ImMessageText({
    sender: new UserInfo({ id: from }),
    rcMsg: { ...rcMsg, content: new TextMessage('在吗') },
  });
};
async function open(about: Partial<UserInfo> = {}) {
  chat = new ChatController({
    kind: 'full',
    user: new UserInfo({ id: other, gender: Gender.female, ...about }),
  }).begin();
  await chat.messages.opening;
  await chat.part(ChatRelation)?.known;
}
const say = (times: number) => {
  for (let i = 0; i < times; i++) chat.messages.onImMsgSend(said(me));
};
const rest = () => vi.advanceTimersByTimeAsync(2000);
const tips = () =>
  chat.messages.rows.flatMap((row) =>
    row.type === 'unifyTips' ? row.sendData.map((span) => span.insert).join('') : [],
  );

const verified = { faceInfo: new FaceInfo({ reality: 1 }) };
const photos = (count: number) => ({ albums: Array.from({ length: count }, () => 'a.png') });

test.each<[string, mine: Partial<UserInfo>, theirs: Partial<UserInfo>, tip: string | undefined]>([
  ['a matchmaker', {}, { role: 1 }, '关注对方，可接收对方状态更新'],
  ['a man whose face nobody knows', {}, {}, '完成真人头像认证，她回你的可能性更高哦'],
  ['a man with few photos', { ...verified, ...photos(4) }, {}, '上传更多头像，更有机会得到回复'],
  ['a man with many', { ...verified, ...photos(5) }, {}, undefined],
  ['a woman without photos', { gender: Gender.female }, { gender: Gender.male }, '上传更多头像，更有机会得到回复'],
  ['a woman with one', { gender: Gender.female, ...photos(1) }, { gender: Gender.male }, undefined],
])('the tip after three unanswered messages: %s', async (_, mine, theirs, tip) => {
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, mine);
  await open(theirs);
  say(2);
  await rest();
  expect(tips()).toEqual([]);
  say(1);
  await rest();
  expect(tips()).toEqual(tip ? [tip] : []);
});

test('each tip is shown once in a chat, also after it was opened again', async () => {
  for (const expected of [1, 0]) {
    await open();
    say(3);
    await rest();
    expect(tips()).toHaveLength(expected);
    chat.end();
  }
});

test('after both have written, the server is asked for the card with the other’s moment', async () => {
  const moment = vi.spyOn(rows, 'latestMoment').mockResolvedValue(undefined);
  const ask = vi.spyOn(userAction, 'doSendDynamicTips').mockResolvedValue(undefined as never);
  await open();
  say(3);
  await chat.messages.onImMsgReceived(said(other));
  say(3);
  await rest();
  expect([tips(), ask.mock.calls]).toEqual([[], []]);
  moment.mockResolvedValue(new DynamicInfo());
  say(1);
  await rest();
  expect(ask.mock.calls).toEqual([[other]]);
});

test('a warning and a link into the other’s live room show as local tips below the messages', async () => {
  vi.mocked(imClient.getHistory).mockResolvedValue([said(me).rcMsg as ImMessage]);
  const suspect = new UserInfo({ id: other, userFlag: 64, liveinfo: new LiveInfoModel({ state: 1 }) });
  vi.spyOn(roomAction, 'doGetUserLiveState').mockResolvedValue({});
  vi.spyOn(userAction, 'doBatchGetDistance').mockResolvedValue(new ApiResponse(0, '', {}));
  const later = new Promise<UserInfo>((tell) => setTimeout(tell, 1000, suspect)); // the opener knew nothing of it
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (id) =>
    id === other ? later : Dadavav.instance.currentLogonUser,
  );
  await open();
  await vi.advanceTimersByTimeAsync(3000);
  expect(tips().sort()).toEqual(
    ['她在直播间相亲中，去看看', '对方账号可能存在风险，请注意财产和隐私安全防骗指南'].sort(),
  );
  say(3);
  await rest();
  expect(tips()).toContain('完成真人头像认证，她回你的可能性更高哦');
});

test('a finished task shows a tip with its reward', async () => {
  await open();
  const task = {
    task_name: '签到',
    jump_uri: 'quelvar://a',
    task_reward_list: [{ reward_num: 2, reward_name: '钻石' }],
  };
  emiter.emit('task-finish-tip', [TaskNotificationModel.fromJson(task)]);
  emiter.emit('task-finish-tip', [TaskNotificationModel.fromJson({ ...task, task_reward_list: [] })]);
  expect(tips()).toEqual(['你已完成签到任务，获得2个钻石去看看']);
});

test('the invitation to follow is sent with all attributes of its spans', () => {
  const [, [, link]] = tipWords.invitation();
  expect(JSON.parse(JSON.stringify(link))).toEqual({
    insert: '回关',
    attributes: {
      ...{ type: 'text', width: null, height: null, fontSize: 12, fontColor: '#576B95' },
      ...{ event: 'prite_msg_follow', jumpUri: null, source: null, fontWeight: null },
    },
  });
});
