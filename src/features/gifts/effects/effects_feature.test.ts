import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { BundleDownloader } from '#/control/resources/bundle_downloader';
import { react } from '#/features/room/reactions';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { GiftAnimateData } from '#/model/gift_animate_data';
import { UserInfo } from '#/model/user';
import { provideEvents, provideMethods } from '#/platform/channel';
import type { ImMessage } from '#/platform/im/types';
import { PlayVideoGiftErrorCode, VideoGift } from '#/plugins/video_gift/video_gift';

const [me, host] = [7, 1].map((id) => new UserInfo({ id, portrait: `http://a/${id}.png` }));
let room: RoomController;
/** What plays, and what has been stopped. */
let played: string[];
let tellEnd: (event: unknown) => void;

provideEvents('com.tesmar.morva/videogift_event', (send) => {
  tellEnd = send;
  return () => {};
});
provideMethods('com.tesmar.morva/videogift', () => ({
  start: ({ filePath }: { filePath: string }) => void played.push(filePath),
  stop: () => {
    played.push('stop');
    tellEnd({ code: PlayVideoGiftErrorCode.playStop });
  },
}));

beforeEach(async () => {
  vi.useFakeTimers();
  played = [];
  Dadavav.instance.currentLogonUser = me;
  testServices();
  vi.spyOn(BundleDownloader, 'getSpineBundleFilePath').mockImplementation(async ({ name }) => name);
  vi.spyOn(BundleDownloader, 'getVideoOrStickerBundleFilePath').mockImplementation(async ({ name }) => name);
  room = await enteredRoom();
  const start = async (path: string, to: string, from: string) => void played.push(`${path} ${from} ${to}`);
  room.effects.player.onSpineControllerCreate({ start, stop: async () => {} });
});
afterEach(() => {
  room.end();
  vi.useRealTimers();
});

const settle = () => vi.advanceTimersByTimeAsync(0);
function give(name: string, about: Partial<GiftModel> = {}) {
  const gift = new GiftModel({ id: 1, name, giftAnimation: 1, bundle: 'http://a/b.zip', ...about });
  const event = { gift, avatar: me?.portrait, send_user: me, recipient_user: host };
  room.effects.onGiftSent(GiftAnimateData.fromGift(event, 1));
  return settle();
}

test('effects follow each other and show both portraits; combo gifts have none', async () => {
  await give('城堡');
  await give('流星雨', { giftAnimation: 2 });
  await give('玫瑰', { giftContinue: 1 });
  await give('火箭');
  expect(played).toEqual(['城堡 http://a/7.png http://a/1.png']);
  room.effects.player.onSpinePlayCompleted();
  await settle();
  expect(played.slice(1)).toEqual(['流星雨']);
  tellEnd({ code: PlayVideoGiftErrorCode.playComplete });
  await settle();
  expect(played.slice(2)).toEqual(['火箭 http://a/7.png http://a/1.png']);
});

test('a gift from before the user came is shown, too', async () => {
  const gift = JSON.stringify({ id: 1, name: '城堡', gift_animation: 1, bundle: 'http://a/b.zip' });
  const message = new RoomMessageCtrl(
    {} as ImMessage,
    new UserInfo({ id: 1 }),
    Kind.sendGift,
    String(me?.id),
    JSON.stringify({ gift }),
  );
  await react(room, message, { isHistory: true });
  await settle();
  expect(played).toEqual([expect.stringMatching(/^城堡 /)]);
});

test('a closed player, a film without an end and a missing bundle do not stop the next effect', async () => {
  vi.mocked(BundleDownloader.getSpineBundleFilePath).mockResolvedValueOnce(undefined);
  await give('没有');
  await give('城堡');
  await give('流星雨', { giftAnimation: 2, giftAnimationTime: 5 });
  await give('雨', { giftAnimation: 2 });
  room.effects.player.onSpinePlayerDispose();
  await vi.advanceTimersByTimeAsync(6900);
  expect(played.slice(1)).toEqual(['流星雨']);
  await vi.advanceTimersByTimeAsync(200);
  expect(played.slice(2)).toEqual(['stop', '雨']);
  room.end();
  expect(played.at(-1)).toBe('stop');
});

test('a film tells how it ended', async () => {
  expect(await VideoGift.startPlayAnimationWithLocalPath('', 5)).toEqual({ code: 1, message: '文件不存在' });
  for (const [code, expected] of [
    [2, PlayVideoGiftErrorCode.formatError],
    [99, PlayVideoGiftErrorCode.downloadFailure],
  ]) {
    const ended = VideoGift.startPlayAnimationWithLocalPath('a.mp4', 5);
    await settle();
    tellEnd({ code });
    expect(await ended).toEqual({ code: expected, message: '' });
  }
});
