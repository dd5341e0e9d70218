/*
 * Checks which gifts of a club chat reach a player, and in what order. User lookup, file paths and
 * the film player are mocked, and a fake spine controller is handed to the real GiftPlayer. Both
 * kinds of playback write to the one array played, so its content and order are what the tests
 * compare. Each test gets a new ClubEffects, which is ended afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { BundleDownloader } from '#/control/resources/bundle_downloader';
import { GiftResourcePreDownloadManager } from '#/control/resources/gift_pre_download';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import type { ChatController } from '#/features/chat/chat_controller';
import { ImMessageSendGift } from '#/features/chat/messages';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import { VideoGift } from '#/plugins/video_gift/video_gift';
import { ClubEffects } from './club_effects';

const [sender, recipientUser] = [5, 6].map((id) => new UserInfo({ id, portrait: `http://a/${id}.png` }));
let effects: ClubEffects;
let played: string[];
let chat: ChatController;

beforeEach(() => {
  played = [];
  DorvZTConfigManager.instance.videoGiftPlayEnable = true;
  // Knows user 6 alone. A gift addressed to user 5 therefore finds no recipient, which the case "a
  // gift for nobody" uses.
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (uid) =>
    uid === recipientUser?.id ? recipientUser : undefined,
  );
  // Both path lookups answer with the bundle's name, so played shows gift names instead of file
  // paths.
  vi.spyOn(BundleDownloader, 'getSpineBundleFilePath').mockImplementation(async ({ name }) => name);
  vi.spyOn(BundleDownloader, 'getVideoOrStickerBundleFilePath').mockImplementation(async ({ name }) => name);
  vi.spyOn(VideoGift, 'startPlayAnimationWithLocalPath').mockImplementation(async (path) => {
    played.push(path);
    return { code: 3, message: '' };
  });
  chat = { isCovered: false } as ChatController;
  effects = new ClubEffects(chat).begin();
  // Takes the receiver's picture before the sender's, but records the sender's first. A spine
  // animation counts as running until onSpinePlayCompleted is called, as the first test does by
  // hand.
  const start = async (path: string, to: string, from: string) => void played.push(`${path} ${from} ${to}`);
  effects.player.onSpineControllerCreate({ start, stop: async () => {} });
});
afterEach(() => effects.end());

/**
 * Giving a gift starts work that nobody returns a promise for. A short timer lets the chain of
 * mocked promises run out before the expectations.
 */
const settle = () => new Promise((done) => setTimeout(done, 5));
async function give(name: string, giftAnimation = 1, to = recipientUser) {
  const gift = new GiftModel({ id: 1, name, giftAnimation, bundle: 'http://a/b.zip' });
  effects.onReceived(new ImMessageSendGift({ sender, rcMsg: {} as ImMessage, recipientUser: to, gift }));
  await settle();
}

test('gifts play one at a time, also while the files of one are still on their way', async () => {
  let arrive = () => {};
  const coming = new Promise<void>((done) => {
    arrive = done;
  });
  // Holds back the files of the first gift alone. The second isn't held, so if the queue didn't
  // wait for the first, it would show up in played before arrive is called.
  vi.spyOn(GiftResourcePreDownloadManager, 'whenPreDownloaded').mockReturnValueOnce(coming as never);
  await give('城堡');
  await give('流星雨', 2);
  expect(played).toEqual([]);
  arrive();
  await settle();
  expect(played).toEqual(['城堡 http://a/5.png http://a/6.png']);
  effects.player.onSpinePlayCompleted();
  await settle();
  expect(played.slice(1)).toEqual(['流星雨']);
});

// Each case is a function, so that its change of the switch or of the chat happens after
// beforeEach has set both anew.
test.each<[string, () => unknown]>([
  [
    'a film while films are off',
    () => {
      DorvZTConfigManager.instance.videoGiftPlayEnable = false;
      return give('流星雨', 2);
    },
  ],
  ['a sticker', () => give('帽子', 3)],
  ['a gift for nobody', () => give('城堡', 1, sender)],
  [
    'a gift in a club that a room covers',
    () => {
      // The effects hold this same object, so the change reaches them without a new instance.
      chat.isCovered = true;
      return give('流星雨', 2);
    },
  ],
])('%s has a row only', async (_, act) => {
  await act();
  expect(played).toEqual([]);
});
