import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { roomAction } from '#/api/room_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { CameraPreview } from '#/features/room/camera_preview';
import { RoomController } from '#/features/room/room_controller';
import { ShareType } from '#/features/room/share_room';
import { testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { wechat } from '#/platform/vendor/wechat';
import { setOpenRoomShareType } from '#/utils/prefs/live_room';
import { RoomFormState } from './room_form_state';
import { kinds, type OpenRoomType } from './room_kinds';

const ME = new UserInfo({ id: 7, nick: '红娘云姐', portrait: 'https://p/7.png', session: 's' });
let phone: ReturnType<typeof testPhone>;
let services: ReturnType<typeof testServices>;
let form: RoomFormState;
/** The kind of room that the server makes, where it isn't the one that was asked for. */
let madeKind: string | undefined;
let asked: string[];
let closed: string[];

beforeEach(() => {
  [madeKind, asked, closed] = [undefined, [], []];
  setOpenRoomShareType(ShareType.none);
  Dadavav.instance.currentLogonUser = ME;
  phone = testPhone();
  services = testServices();
  vi.spyOn(liveRoomRequestMusicAction, 'getRoomPlugin').mockResolvedValue([]);
  vi.spyOn(roomAction, 'doGetRoomPic').mockResolvedValue(new ApiResponse(0, '', { room_pic: 'cover' }));
  vi.spyOn(roomAction, 'doCreate').mockImplementation(async (_name, kind) => {
    asked.push(kind);
    const room = { room_id: 'r1', live_id: 'l1', room_type: madeKind ?? kind, creator: ME.toJson() };
    return new ApiResponse(0, '', { room });
  });
  vi.spyOn(roomAction, 'doCloseRoom').mockImplementation(async (id) => {
    closed.push(id);
    return new ApiResponse(0);
  });
  const page = { view: () => null };
  openApp({ '/index': page, '/open_room': page, '/live_room': page, '/private_room': page }, '/index');
});
afterEach(async () => {
  form.end();
  nav.popUntil('/index');
  await settle();
  Dadavav.instance.currentLogonUser = undefined;
});

async function open(type: OpenRoomType = 'THREE') {
  void nav.push('/open_room');
  const preview = new CameraPreview(nav.current).begin();
  await vi.waitFor(() => expect(phone.inUse).toContain('preview'));
  form = new RoomFormState(type, preview).begin();
  return form;
}

test('the camera is free when the room takes the place of the form', async () => {
  await (await open()).start();
  expect([nav.stack.map(({ name }) => name), [...phone.inUse]]).toEqual([['/index', '/live_room'], []]);
});

test('a room ends whose host goes back while it opens, or before its page is there', async () => {
  await open();
  const opening = form.start();
  nav.pop(); // the form is still in sight
  await opening;
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index']);
  await vi.waitFor(() => expect(closed).toEqual(['r1']));

  await (await open()).start();
  expect(closed).toEqual(['r1']);
  nav.pop();
  await vi.waitFor(() => expect(closed).toEqual(['r1', 'r1']));
  expect(registry.find(RoomController, 'r1')).toBeUndefined();
});

test.each<[what: string, change: () => void, rooms: number]>([
  ['nothing', () => {}, 1],
  ['the title', () => form.setTitle('晚风'), 1],
  ['the kind', () => form.choose(kinds.private), 2],
])(
  'a room waits while its host reads a notice and then changes %s, or another takes its place',
  async (_what, change, rooms) => {
    const create = vi.mocked(roomAction.doCreate).getMockImplementation() as typeof roomAction.doCreate;
    vi.mocked(roomAction.doCreate).mockImplementationOnce(async (...args) => {
      const { data } = await create(...args);
      return new ApiResponse(1205, '新规', data);
    });
    await open();
    const opening = form.start();
    await vi.waitFor(() => expect(nav.current.isPage).toBe(false));
    nav.pop();
    await opening;
    change();
    await form.start();
    expect([asked.length, closed.length, nav.current.name]).toEqual([
      rooms,
      rooms - 1,
      form.kind.type === 'LIVE' ? '/live_room' : '/private_room',
    ]);
  },
);

test('a room without a page ends', async () => {
  madeKind = 'OF_TOMORROW';
  await (await open()).start();
  expect([nav.current.name, closed, services.toast]).toEqual([
    '/open_room',
    ['r1'],
    ['暂不支持该直播间类型，请升级到最新版本'],
  ]);
  expect(phone.inUse).toContain('preview');
});

test.each<[when: string, taken: boolean, before: string[], after: string[]]>([
  ['once the user is back from WeChat', true, [], ['LIVE']],
  ['at once if WeChat takes nothing', false, ['LIVE'], ['LIVE']],
])('a room that is shared first opens %s', async (_when, taken, before, after) => {
  vi.spyOn(wechat, 'isInstalled').mockResolvedValue(true);
  vi.spyOn(wechat, 'share').mockResolvedValue(taken);
  await open();
  form.toggleShare(ShareType.timeline);
  await form.start();
  await settle();
  expect(asked).toEqual(before);
  emiter.emit('wechat_share_returned');
  emiter.emit('back_from_elsewhere');
  await settle();
  expect(asked).toEqual(after);
});

const settle = () => new Promise((done) => setTimeout(done, 10));
