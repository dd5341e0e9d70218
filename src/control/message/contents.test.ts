import { expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { TextMessage } from '#/platform/im/contents';
import * as contents from './contents';
import { decodeCustomMessageContent as decode } from './contents';

const sender = { userId: '7', name: '苏念', portrait: 'p.png', extra: '{}' };
const user = { id: '7', name: '苏念', portrait: 'p.png', extra: '{}' };
const ctrl = { ctrl: 3, target: '9', extra: '{"a":1}', sendTimestamp: 5 };
const note = { content: '喜欢你', extra: '', sendTimestamp: 5 };

test.each([
  ['QV:RoomCtrlMsg', contents.QvRoomCtrlMessage, ctrl],
  ['QV:PrivateCtrlMsg', contents.QvPrivateCtrlMessage, ctrl],
  ['QV:PrivateCtrlMsgP', contents.QvPrivateCtrlMessagePersisted, ctrl],
  ['QV:PrivateCtrlMsgPC', contents.QvPrivateCtrlMessagePersistedCounted, ctrl],
  ['QV:SystemCtrlMsg', contents.QvSystemCtrlMessage, ctrl],
  ['QV:GroupCtrlMsg', contents.QvGroupCtrlMessage, ctrl],
  ['QV:GroupCtrlMsgPersisted', contents.QvGroupCtrlMessagePersisted, ctrl],
  ['QV:GroupCtrlMsgPC', contents.QvGroupCtrlMessagePersistedCounted, ctrl],
  ['QV:SysRoomCtrlMsg', contents.QvSysRoomCtrlMessage, ctrl],
  [
    'QV:VoiceMsg',
    contents.QvVoiceMessage,
    { remoteUrl: 'a.mp3', duration: 1200, md5: 'm', extra: '', sendTimestamp: 5 },
  ],
  ['QV:LikeMsg', contents.QvLikeMessage, note],
  ['QV:FollowMsg', contents.QvFollowMessage, note],
  [
    'QV:ArticleMsg',
    contents.QvArticleMessage,
    { splash: 's.png', title: 't', digest: 'd', jumpUri: 'j', sendTimestamp: 5, extra: '' },
  ],
])('%s comes back as it was sent', (objectName, Kind, body) => {
  const sent = new Kind({ ...body, sendUserInfo: sender });
  const received = decode(objectName, JSON.parse(sent.encode()));
  expect(received).toBeInstanceOf(Kind);
  expect(received).toMatchObject({ ...body, objectName, sendUserInfo: sender });
});

test('what is said travels as a text within the text, but for articles', () => {
  const room = new contents.QvRoomCtrlMessage({ ctrl: 0, extra: undefined, sendUserInfo: sender });
  const body = '{"ctrl":0,"target":null,"extra":"","send_timestamp":-1}';
  expect(room.encode()).toBe(JSON.stringify({ body, user }));
  expect(new contents.QvArticleMessage({ title: 't' }).encode()).toBe(
    '{"body":{"splash":"","title":"t","digest":"","jump_uri":"","send_timestamp":-1,"extra":""}}',
  );
});

test.each<[string, string, Json]>([
  ['no JSON', 'QV:LikeMsg', { body: 'oops', user }],
  ['no object', 'QV:RoomCtrlMsg', { body: '[]', user }],
  ['nothing', 'QV:VoiceMsg', { user }],
  ['a wrong type', 'QV:PrivateCtrlMsg', { body: '{"ctrl":"3"}', user }],
  ['a fraction', 'QV:PrivateCtrlMsg', { body: '{"ctrl":3.5}', user }],
  ['no sender', 'QV:GroupCtrlMsg', { body: '{"ctrl":3}' }],
  ['a sender that is none', 'QV:SysRoomCtrlMsg', { body: '{"ctrl":3}', user: 'me' }],
])('a content with %s is none', (_, objectName, map) => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(decode(objectName, map)).toBeUndefined();
  expect(warn).toHaveBeenCalledOnce();
});

test('a broadcast may lack its sender and say things as objects', () => {
  const content = decode('QV:SysRoomCtrlMsg', { body: { ctrl: 1, extra: { a: 1 } } });
  expect(content).toMatchObject({ ctrl: 1, extra: '{"a":1}', sendTimestamp: -1, sendUserInfo: undefined });
});

test.each([
  ['an unknown kind', 'QV:NewMsg', {}],
  ['a kind of the service itself', 'RC:TxtMsg', { content: 'x' }],
  ['nothing at all', 'QV:VoiceMsg', undefined],
])('%s says that it cannot be shown', (_, objectName, map) => {
  const content = decode(objectName, map);
  expect(content).toBeInstanceOf(TextMessage);
  expect(content?.conversationDigest()).toBe('此版本不支持该类型消息的展示');
});

test('only the number 1 makes a like bring a red packet', () => {
  const like = (extra: string) => new contents.QvLikeMessage({ extra }).hasRedPacketFlag;
  expect(['{"packet_flag":1}', '{"packet_flag":"1"}', '', 'oops'].map(like)).toEqual([true, false, false, false]);
});
