import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { testRoom } from '#/features/room/test_room';
import { Role } from '#/model/auction_record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomScene, ShowFlag } from '#/model/room_scene';
import { ZTConfigLiveRoomToolInfo } from '#/model/room_tools';
import { UserInfo } from '#/model/user';
import { saveLiveRoomToolsReadRecordData } from '#/utils/prefs/live_room';
import { hostTools } from './boxes';
import { buildBoxTool, hasMarks, marksOf } from './room_box';

const ME = 7;
const config = DorvZTConfigManager.instance;
const titles = (list: readonly { title: string }[]) => list.map(({ title }) => title).join(' ');

beforeEach(() => {
  config.beautyEnable = true;
  config.enableBeautyToAllUsers = true;
  config.liveRoomZtConfigToolsInfo = ZTConfigLiveRoomToolInfo.fromJson({ onoff: 1 });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: Gender.female });
});

const ADMINISTRATOR = { userFlag: 8 };
const MATCHMAKER = { role: 1 };

function roomAs(role: 'host' | 'guest' | 'audience', me: Partial<UserInfo> = {}, about: object = {}) {
  Object.assign(Dadavav.instance.currentLogonUser as UserInfo, me);
  const owner = role === 'host' ? ME : 1;
  const room = testRoom({ roomId: 'r1', owner, creator: new UserInfo({ id: owner, recommendUid: 99 }), ...about });
  room.role = role;
  if (role !== 'audience') room.sit(ME);
  return room;
}

const birthday = { showFlag: new ShowFlag({ roomScene: RoomScene.birthday }) };

test.each([
  ['LIVE', 'host', MATCHMAKER, {}, '邀请 美颜 心愿单 转专属房 转生日房 热推卡 用户管理', '奖励中心 红娘任务'],
  ['LIVE', 'host', {}, birthday, '邀请 美颜 心愿单 转专属房 转普通房 热推卡 用户管理', '奖励中心 任务中心 申请红娘'],
  ['LIVE', 'guest', {}, {}, '美颜 转专属房', '任务中心 申请红娘'],
  ['LIVE', 'audience', {}, {}, '', '任务中心'],
  ['LIVE', 'audience', ADMINISTRATOR, {}, '督导管理 房间置顶', '任务中心'],
  ['LIVE', 'audience', { id: 99 }, {}, '徒弟管理', '任务中心'],
  ['SEVENROOM', 'host', {}, {}, '编辑公告 邀请 红包 心愿单 转生日房 美颜 热推卡 用户管理', '奖励中心 任务中心'],
] as const)('the box of a %s room has for the %s %o %#', (roomType, role, me, about, tools, activities) => {
  const box = buildBoxTool(roomAs(role, me, { roomType, ...about }));
  expect([titles(box.tools), titles(box.activities)]).toEqual([tools, activities]);
});

test.each([
  ['LIVE', 'host', {}, '邀请 转专属房 美颜 心愿单 转生日房 热推卡 用户管理 任务中心'],
  ['ANGEL', 'host', {}, '编辑公告 邀请 红包 美颜 热推卡 用户管理 任务中心'],
  ['ANGEL', 'guest', {}, '美颜 任务中心'],
  ['VOICE', 'audience', ADMINISTRATOR, '督导管理 房间置顶'],
  ['PRIVATEVOICE', 'host', {}, '邀请 心愿单 用户管理 任务中心'],
  ['ROOMCHAT', 'host', {}, '用户管理 任务中心'],
  ['ROOMCHAT', 'guest', {}, ''],
  ['ROOMPLAY', 'host', {}, '房间信息 编辑公告 任务中心 热推卡 用户管理 任务中心'],
  ['LIVE', 'audience', ADMINISTRATOR, '督导管理 房间置顶'],
  ['ROOMPLAY', 'audience', { id: 99 }, '徒弟管理'],
  ['ROOMCHAT', 'audience', { id: 99 }, ''],
  ['LIVE', 'guest', ADMINISTRATOR, '转专属房 美颜 督导管理 房间置顶 任务中心'],
] as const)('the host’s box in a %s room has for the %s %o', (roomType, role, me, tools) => {
  expect(titles(hostTools(roomAs(role, me, { roomType })).tools)).toBe(tools);
});

test('managers of a chat room and the host of an auction manage users', () => {
  const me = new UserInfo({ id: ME });
  const chat = roomAs('audience', {}, { roomType: 'ROOMCHAT' });
  chat.chatRoom?.handleSetCurrentRoomHostList([me]);
  expect(titles(hostTools(chat).tools)).toBe('用户管理 任务中心');

  const hall = roomAs('guest', {}, { roomType: 'ROOMPLAY' });
  const { auction } = hall;
  const tools = () => titles(hostTools(hall).tools);
  expect(titles(hostTools(hall).games)).toBe('心愿大厅');
  expect(tools()).toBe('房间信息 任务中心');
  auction?.infoController.updateAuctioneer(me);
  expect(tools()).toBe('房间信息 美颜 任务中心');
  auction?.infoController.updateAuctioneer();
  if (auction) auction.guestController.host = me;
  expect(tools()).toBe('房间信息 编辑公告 任务中心');
  if (auction) auction.auctionModel.role = new Role({ hostList: [me] });
  expect(tools()).toBe('房间信息 编辑公告 用户管理 任务中心');
});

test('if the app doesn’t use its own filter, only matchmakers have the beauty tool, in the room’s own box', () => {
  config.beautyEnable = false;
  const room = roomAs('guest', MATCHMAKER);
  expect(titles(buildBoxTool(room).tools)).toBe('美颜 转专属房');
  config.liveRoomZtConfigToolsInfo = undefined;
  expect(titles(hostTools(room).tools)).toBe('转专属房 任务中心');
});

test('tools of the server appear at their place, for their role, with a dot until they are used', async () => {
  vi.spyOn(DorvZTConfigManager.instance, 'queryActivityBannedStatus').mockImplementation(async (type) => type === 7);
  const activity = [
    { title: '甜蜜转盘', pos: 0 },
    { title: '炼金炉' },
    { title: '红包雨', pos: 99, role: 'audience' },
    { title: '麦上', role: 'guest' },
  ];
  config.liveRoomZtConfigToolsInfo = ZTConfigLiveRoomToolInfo.fromJson({
    ...{ onoff: 1, LIVE: { tool: [{ title: '客服' }], activity } },
  });
  const room = roomAs('audience');
  expect(titles(buildBoxTool(room).activities)).toBe('任务中心 红包雨'); // the server hasn't told yet which games are open
  await room.tools.refreshRightTools();
  const box = buildBoxTool(room);
  expect([titles(box.tools), titles(box.activities)]).toEqual(['客服', '甜蜜转盘 任务中心 红包雨']);
  expect(hasMarks(room, box)).toBe(true);
  for (const { title } of [...box.tools, ...box.activities]) saveLiveRoomToolsReadRecordData(title);
  expect(hasMarks(room, buildBoxTool(room))).toBe(false);
});

test('the hot-push tool shows how many cards the host has, and no dot', async () => {
  vi.spyOn(DorvZTConfigManager.instance, 'queryActivityBannedStatus').mockResolvedValue(false);
  vi.spyOn(roomAction, 'getCardList').mockResolvedValue(new ApiResponse(0, '', { list: [{}, {}] } as Json));
  const room = roomAs('host');
  await room.tools.refreshRightTools();
  const box = buildBoxTool(room);
  const cards = box.tools.find(({ title }) => title === '热推卡');
  expect(cards && marksOf(room, box, cards)).toEqual({ count: 2, hasNews: false });
});
