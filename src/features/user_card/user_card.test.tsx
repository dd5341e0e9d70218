import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blackAction } from '#/api/black_action';
import { blindBarAction } from '#/api/blind_bar_action';
import { friendAction } from '#/api/friend_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { AnchorManageDialog } from '#/components/dialog/anchor_manage_dialog';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { relationOf } from '#/model/relation';
import type { RoomInfo } from '#/model/room';
import { LiveRoomMusicianSingModel } from '#/model/song_request';
import { UserInfo } from '#/model/user';
import { UserNobleInfo } from '#/model/user_details';
import { imClient } from '#/platform/im/im_client';
import { type CardPlace, ShowUserMessageModalType, UserCard } from './user_card';
import { UserCardView } from './user_card_view';

vi.mock('./row/user_data_wrap', () => ({ UserDataWrapWidget: () => null }));

const [ME, HOST, OTHER] = [7, 1, 9];
const [FRIEND, FOLLOWED] = [1, 32];

interface Opening {
  /** None outside rooms. */
  room?: Partial<RoomInfo>;
  user?: UserInfo;
  /** The server's record of the user. */
  told?: UserInfo;
  relation?: number;
  place?: CardPlace;
}

async function open({ room, user = new UserInfo({ id: OTHER }), told, relation = 0, place }: Opening) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME });
  const { toast } = testServices();
  openApp({ '/index': { view: () => null } }, '/index');
  vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(relationOf(relation));
  vi.spyOn(userAction, 'doGetOtherUserInfo').mockResolvedValue(told);
  const entered = room && registry.put(await enteredRoom(room), 'r1');
  onTestFinished(() => registry.clear());
  render(<UserCardView make={() => new UserCard(nav.current, user, entered?.roomInfo, place)} />);
  return toast;
}

const buttons = () => screen.queryAllByRole('button').map(({ textContent }) => textContent);
const tap = async (name: string) => fireEvent.click(await screen.findByText(name));

const group = { fromPage: 'group_message', groupId: 5, showUserMessageModalType: ShowUserMessageModalType.Group };

test.each<[who: string, opening: Opening, offered: string[]]>([
  ['oneself', { room: { owner: HOST }, user: new UserInfo({ id: ME }) }, ['心愿清单']],
  ['a stranger in a room', { room: { owner: HOST } }, ['@TA', '加密友', '送礼物', '举报', '心愿清单']],
  ['a friend in a room', { room: { owner: HOST }, relation: FRIEND }, ['@TA', '送礼物', '举报', '心愿清单']],
  [
    'a visitor of the own room',
    { room: { owner: ME } },
    ['@TA', '加密友', '送礼物', '邀上麦', '举报', '管理', '心愿清单'],
  ],
  [
    '… which somebody else has made',
    { room: { owner: ME, creator: new UserInfo({ id: 3 }) } },
    expect.arrayContaining(['管理']),
  ],
  ['the other in a call', { room: { owner: ME, roomType: 'ROOM_COMPANY' } }, ['加密友', '送礼物', '举报', '心愿清单']],
  [
    'a stranger in a chat room',
    { room: { owner: HOST, roomType: 'ROOMCHAT' } },
    ['@TA', '关注', '送礼物', '举报', '心愿清单'],
  ],
  [
    '… who is followed',
    { room: { owner: HOST, roomType: 'ROOMCHAT' }, relation: FOLLOWED },
    ['@TA', '加密友', '送礼物', '举报', '心愿清单'],
  ],
  ['a member of a group', { place: group }, ['@TA', '关注', '举报', '心愿清单']],
  [
    '… where gifts are given',
    { place: { ...group, giveGift: vi.fn() } },
    ['@TA', '关注', '送礼物', '举报', '心愿清单'],
  ],
])('what one can do about %s', async (_who, opening, offered) => {
  await open(opening);
  await waitFor(() => expect(buttons()).toEqual(offered));
});

test('a user of whom the room knows only the name is shown in full', async () => {
  const song = new LiveRoomMusicianSingModel({ recordUid: OTHER, recordNick: '阿强' });
  await open({ user: song.getRecordBossUserInfo, told: new UserInfo({ id: OTHER, nick: '阿强', location: '杭州' }) });
  expect(await screen.findByText('杭州')).toBeTruthy();
});

test('after a follow the next offer is to become friends, and after the gift for that, to unfollow', async () => {
  vi.spyOn(friendAction, 'isFriend').mockResolvedValue(true);
  vi.spyOn(friendAction, 'doPostFollowWithUserId').mockResolvedValue(true);
  await open({ room: { owner: HOST, roomType: 'ROOMCHAT' } });
  await tap('关注');
  expect(await screen.findByText('加密友')).toBeTruthy();
  act(() => emiter.emit('gift_send_modal_toggle', new UserInfo({ id: OTHER })));
  expect(await screen.findByText('已关注')).toBeTruthy();
});

test.each([
  ['one that can be joined', { gid: 4, audit: 1 }, true],
  ['one that is being looked at', { gid: 4, audit: 0 }, false],
  ['none', undefined, false],
])('a host with a club of his own, %s', async (_, club, isOffered) => {
  const find = vi.spyOn(blindBarAction, 'doGetUserHasGroup').mockResolvedValue(new ApiResponse(0, '', club));
  const join = vi.spyOn(blindBarAction, 'join').mockResolvedValue(new ApiResponse(0));
  const toast = await open({ room: { owner: HOST }, user: new UserInfo({ id: HOST }) });
  await waitFor(() => expect(find).toHaveBeenCalledWith(HOST));
  await waitFor(() => expect(buttons().includes('+相亲吧')).toBe(isOffered));
  if (!isOffered) return;
  await tap('+相亲吧');
  await waitFor(() => expect(toast).toEqual(['申请成功']));
  expect(join).toHaveBeenCalledWith(4);
});

test('an invitation that was refused can be sent again, one that was sent can not', async () => {
  const toast = await open({ room: { owner: ME } });
  const send = vi.spyOn(roomAction, 'doSendInvite');
  send.mockResolvedValueOnce(new ApiResponse(5, '对方正忙')).mockResolvedValue(new ApiResponse(0));
  await tap('邀上麦');
  await waitFor(() => expect(toast).toEqual(['对方正忙']));
  await tap('邀上麦');
  await tap('已邀请');
  expect(send).toHaveBeenCalledTimes(2);
});

test.each([
  [16, [60]],
  [32, []],
])('a noble of rank %s is silenced for %j minutes', async (noble, minutes) => {
  const user = new UserInfo({ id: OTHER, nobleInfo: new UserNobleInfo({ noble }) });
  vi.spyOn(AnchorManageDialog, 'showForbidDialog').mockResolvedValue(60);
  const forbid = vi.spyOn(roomAction, 'doChatForbid').mockResolvedValue(new ApiResponse(0));
  const toast = await open({ room: { owner: ME }, user });
  await tap('管理');
  await tap('禁言');
  await waitFor(() => expect(toast).toEqual([minutes.length ? '已被禁言' : '无法禁言国王贵族']));
  expect(forbid.mock.calls.map(([, , duration]) => duration)).toEqual(minutes);
});

test.each([
  [0, '已解除对阿强的踢出操作'],
  [5, '没有权限'],
])('a host who undoes a kick learns whether it worked: %d', async (code, words) => {
  const end_time = Math.round(Date.now() / 1000) + 600;
  const state = { mute: {}, kick: { duration: 600, end_time } };
  vi.spyOn(roomAction, 'doGetHarassmentState').mockResolvedValue(new ApiResponse(0, '', { state }));
  vi.spyOn(roomAction, 'doHarassmentOperation').mockResolvedValue(new ApiResponse(code, '没有权限'));
  const toast = await open({ room: { owner: ME }, user: new UserInfo({ id: OTHER, nick: '阿强' }) });
  await tap('管理');
  await tap('解除踢出');
  await waitFor(() => expect(toast).toEqual([words]));
});

test('a user whom only the message service blocks can be unblocked on the card', async () => {
  vi.spyOn(blackAction, 'doGetBlackState').mockResolvedValue(new ApiResponse(0, '', { state: { black: 0 } }));
  vi.spyOn(imClient, 'getBlackListStatus').mockResolvedValue(0);
  const change = vi.spyOn(blackAction, 'doBlackOperation').mockResolvedValue(new ApiResponse(0));
  await open({ room: { owner: ME } });
  await tap('管理');
  await tap('解除拉黑');
  await waitFor(() => expect(change.mock.calls).toEqual([['del', OTHER, { source: 1 }]]));
  await tap('管理');
  expect(await screen.findByText('拉黑')).toBeTruthy();
});
