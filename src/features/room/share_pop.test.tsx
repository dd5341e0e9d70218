import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { fastClickUtil } from '#/base/tap_guard';
import { settings } from '#/config/settings';
import * as cards from '#/features/chat/send_cards';
import { myClub } from '#/features/clubs/my_club';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { wechat } from '#/platform/vendor/wechat';
import { showSharePop } from './share_pop';
import { shareRoomToWeChat } from './share_room';

const portrait = 'https://pictures.invalid/face.png';
const about = (link: string) => Object.fromEntries(new URL(link).searchParams);

test('whoever comes back from WeChat finds the room, not what led there', async () => {
  vi.spyOn(wechat, 'share').mockImplementation(async () => {
    void nav.pushView(null);
    return true;
  });
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, nick: '苏念', portrait });
  showSharePop(RoomInfo.fromJson({ creator: { id: 2, portrait } }));
  fireEvent.click(await screen.findByText('微信好友'));
  await vi.waitFor(() => expect(nav.stack.map(({ isPage }) => isPage)).toEqual([true, true]));
});

test('a card takes its time to the club, and goes there once', async () => {
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
  let arrive = () => {};
  const send = vi.spyOn(cards, 'sendGroupRoomCardCtrlMsg').mockReturnValue(
    new Promise((sent) => {
      arrive = () => sent(undefined);
    }),
  );
  Object.assign(myClub, { myCorner: new Group({ gid: 3 }), myCornerRole: 1 });
  openApp({ '/': { view: () => null } }, '/');
  render(<Navigator />);
  showSharePop(new RoomInfo({ roomId: '8' }));
  const club = await screen.findByText('相亲吧');
  fireEvent.click(club);
  fireEvent.click(club);
  arrive();
  await vi.waitFor(() => expect(nav.stack.length).toBe(1));
  expect(send).toHaveBeenCalledTimes(1);
});

test.each([
  ['LIVE', '/innerapp/live-room/index.html', { uid: '2', live_type: 'LIVE' }, portrait],
  ['SEVENROOM', '/innerapp/live-room/index.html', { is_seven: 'true', room_id: '8' }, portrait],
  ['ROOMPLAY', '/innerapp/auction-room/index.html', { room_name: '晓月', room_img: portrait }, portrait],
  ['VOICE', '/innerapp/invite-user/index.html', { invite_code: '1' }, settings.sharePicture],
])('who opens what was shared of a %s finds %s', async (room_type, path, query, thumbnail) => {
  const share = vi.spyOn(wechat, 'share').mockResolvedValue(true);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 1, nick: '苏念', portrait });
  const room = RoomInfo.fromJson({ room_type, room_id: '8', creator: { id: 2, nick: '晓月', portrait } });
  expect(await shareRoomToWeChat(room, false)).toBe(true);
  const [page] = share.mock.lastCall ?? [];
  expect([new URL(page?.link ?? '').pathname, page?.thumbnail]).toEqual([path, thumbnail]);
  expect(about(page?.link ?? '')).toMatchObject(query);
});
