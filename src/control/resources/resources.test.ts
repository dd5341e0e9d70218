import { zipSync } from 'fflate';
import { beforeEach, expect, test, vi } from 'vitest';
import { giftAction } from '#/api/gift_action';
import { md5Hex, utf8 } from '#/base/crypto';
import { settings } from '#/config/settings';
import { Dadavav } from '#/model/dadavav';
import { FacialAnimationModel } from '#/model/facial_animation';
import { GiftModel } from '#/model/gift';
import { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';
import { FacialAnimationAssetManager } from './animation_assets';
import { BundleDownloader } from './bundle_downloader';
import { GiftResourcePreDownloadManager } from './gift_pre_download';
import { MorvaDownloadManager } from './morva_download_manager';

const [home = ''] = settings.resources;
const served = new Map<string, Uint8Array>();
let downloads = 0;

beforeEach(() => {
  served.clear();
  downloads = 0;
  vi.spyOn(files, 'download').mockImplementation(async (url, path) => {
    downloads++;
    const content = served.get(url);
    if (!content) throw new Error('404');
    await files.write(path, content);
  });
});

function spineGift(id: number, content: Record<string, string>, about: Partial<GiftModel> = {}) {
  const zip = zipSync(Object.fromEntries(Object.entries(content).map(([name, text]) => [name, utf8(text)])));
  const { bundle = `${home}${id}/effect.zip` } = about;
  served.set(bundle, zip);
  const [bundleMd5, bundleSize] = [md5Hex(zip), zip.length];
  return new GiftModel({ id, giftAnimation: 1, bundle, bundleName: 'castle', bundleMd5, bundleSize, ...about });
}

test('a bundle is fetched and unpacked once, and replaced by a newer one', async () => {
  const gift = spineGift(1, { 'castle/a.svga': 'film', '__MACOSX/x': '' });
  const paths = await Promise.all([1, 2, 3].map(() => BundleDownloader.getSpineBundleFilePath(gift)));
  expect(new Set(paths).size).toBe(1);
  expect(await files.readText(`${paths[0]}/a.svga`)).toBe('film');
  expect(downloads).toBe(1);

  const newer = await BundleDownloader.getSpineBundleFilePath(spineGift(1, { 'castle/a.svga': 'another film' }));
  expect(await files.readText(`${newer}/a.svga`)).toBe('another film');
  expect(await files.exists(paths[0] ?? '')).toBe(false);
});

test.each<[string, Record<string, string>, Partial<GiftModel>]>([
  ['an entry that leads outside', { 'castle/a': '', '../../prefs': 'x' }, {}],
  ['another folder than the gift names', { 'palace/a': '' }, {}],
  ['a name that leads elsewhere', { 'castle/a': '' }, { bundleName: '..' }],
  ['a checksum that is a path', { 'castle/a': '' }, { bundleMd5: '../../x' }],
  ['another size', { 'castle/a': '' }, { bundleSize: 7 }],
  ['an address of somebody else', { 'castle/a': '' }, { bundle: 'https://elsewhere.invalid/a.zip' }],
  ['the address of an upload', { 'castle/a': '' }, { bundle: `${settings.server}/sandbox/file/a.zip` }],
  ['a way to an upload', { 'castle/a': '' }, { bundle: `${home}../file/a.zip` }],
])('a bundle with %s is not played, and leaves nothing', async (_what, content, about) => {
  const write = vi.spyOn(files, 'write');
  const gift = spineGift(2, content, about);
  expect(await BundleDownloader.getSpineBundleFilePath(gift)).toBeUndefined();
  for (const [path] of write.mock.calls) expect(await files.exists(path)).toBe(false);
});

test.each([
  ['wifi', 2],
  ['mobile', 0],
])('over %s, %i gifts are fetched ahead, and a full phone gets its room back', async (conn, count) => {
  Object.assign(Dadavav.instance, { currentLogonUser: new UserInfo(), conn });
  const data = [3, 4].map((id) => spineGift(id, { 'castle/a.svga': `film ${id}` }));
  vi.spyOn(giftAction, 'getGiftListV2').mockResolvedValue({ data } as never);
  vi.spyOn(giftAction, 'doGetActivityGiftList').mockResolvedValue([]);
  const isThere = async () => (await Promise.all(data.map(BundleDownloader.checkBundleHasDownloaded))).filter(Boolean);
  await GiftResourcePreDownloadManager.preDownloadGiftResource();
  expect(await isThere()).toHaveLength(count);
  await BundleDownloader.removeAll();
  expect(await isThere()).toHaveLength(0);
});

test('a film without a checksum is not fetched', async () => {
  const film = new GiftModel({ id: 9, giftAnimation: 2, bundle: `${home}9/film.mp4`, bundleSize: 4 });
  expect(await BundleDownloader.getVideoOrStickerBundleFilePath(film)).toBeUndefined();
  expect(downloads).toBe(0);
});

test('two files with the same name at different addresses are kept side by side', async () => {
  served.set(`${home}a/x.mp3`, utf8('one')).set(`${home}b/x.mp3`, utf8('two'));
  const fetched = (of: string, md5?: string) =>
    MorvaDownloadManager.getFileBufferData(`${home}${of}/x.mp3`, 'sounds', md5);
  expect([await fetched('a'), await fetched('b', md5Hex('two'))]).toEqual([utf8('one'), utf8('two')]);
  expect(await fetched('b', md5Hex('three'))).toBeUndefined();
});

test('a new version of a sticker replaces its last file, and other servers’ files are not fetched', async () => {
  const read = async (text: string, about: Partial<FacialAnimationModel> = {}) => {
    const animation = `${home}stickers/${text}.svga`;
    served.set(animation, utf8(text)).set(about.animation ?? animation, utf8(text));
    const sticker = new FacialAnimationModel({ id: 3, animation, md5: md5Hex(utf8(text)), ...about });
    const found = await FacialAnimationAssetManager.getFacialAnimationBuffer(sticker);
    return found && new TextDecoder().decode(found);
  };
  expect([await read('kiss'), await read('kiss'), downloads]).toEqual(['kiss', 'kiss', 1]);
  const remove = vi.spyOn(files, 'remove');
  expect(await read('hug')).toBe('hug');
  expect(remove.mock.calls.map(([path]) => path)).toEqual([expect.stringContaining(md5Hex(utf8('kiss')))]);
  expect(await read('spy', { animation: 'https://elsewhere.invalid/spy.svga' })).toBeUndefined();
  expect(await read('spy', { md5: '../../prefs' })).toBeUndefined();
});
