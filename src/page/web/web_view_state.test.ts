import { beforeEach, expect, test, vi } from 'vitest';
import { permissionUtil } from '#/components/permission_util';
import { QrCodeSaver } from '#/components/qr_code_saver';
import * as album from '#/platform/media/album';
import { wechat } from '#/platform/vendor/wechat';
import * as toasts from '#/utils/toast/toast_util';
import { WebViewState } from './web_view_state';

const words = () => vi.mocked(toasts.showToastWidget).mock.calls.map(([first]) => first);

beforeEach(() => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(permissionUtil, 'checkPhotoStoragePermission').mockResolvedValue(true);
});

test.each([
  ['is saved', () => {}, () => {}, '图片保存成功'],
  ['finds no place in the album', () => {}, fail, '图片保存失败'],
  ["can't be drawn", fail, () => {}, '图片生成失败，请稍后重试'],
])("a page's picture that %s lets the page go on", async (_, draw, save, told) => {
  vi.spyOn(QrCodeSaver, 'buildWechatWorkScreenShot').mockImplementation(async () => draw() ?? '/p.png');
  vi.spyOn(album, 'saveToAlbum').mockImplementation(async () => save());
  const state = new WebViewState();
  const saving = state.saveQrCode({ title: '红娘' });
  expect(state.isDrawing).toBe(true);
  await saving;
  expect([state.isDrawing, words()]).toEqual([false, [told]]);
});

test.each([
  [{ link: 'https://a/', wx_type: 1 }, [1]],
  [{ link: 'https://a/' }, [0]],
  [{ wx_type: 1 }, []],
])('an invitation with %o goes to %o', async (about, scenes) => {
  vi.spyOn(QrCodeSaver, 'buildShareScreenShot').mockResolvedValue('/p.png');
  const share = vi.spyOn(wechat, 'shareImage').mockResolvedValue(true);
  await new WebViewState().shareQrCode(about);
  expect(share.mock.calls.map(([{ scene }]) => scene)).toEqual(scenes);
});

function fail(): undefined {
  throw new Error('no');
}
