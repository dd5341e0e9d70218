import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import * as pictures from '#/platform/media/pictures';
import * as toasts from '#/utils/toast/toast_util';
import * as cropper from './crop_picture';
import { takeSquarePhoto } from './square_photo';

const square = (path: string, width: number) => ({ path, width, height: width });
const photo = { ...square('photo', 4000), kind: 'picture' as const, duration: 0 };

test('the part that is cut out counts by the pixels of the photo itself, and stays large enough', async () => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue([photo]);
  vi.spyOn(pictures, 'compress').mockImplementation(async ({ path, width }) => square(`${path} halved`, width / 2));
  const cut = vi.spyOn(cropper, 'cropPicture');
  const take = (...widths: number[]) => {
    for (const width of widths) cut.mockImplementationOnce((_, finish) => finish(square('part', width)));
    return takeSquarePhoto('picture');
  };
  expect(await take(299, 300)).toEqual(square('part', 300));
  expect(toasts.showToastWidget).toHaveBeenCalledExactlyOnceWith('像素小于300*300的照片，请重新选择');
  expect(await take(600)).toEqual(square('part halved', 300));
  expect(cut).toHaveBeenCalledWith(photo, expect.anything());
});

test('a call that comes in while a photo is chosen isn’t covered by the crop page', async () => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(pictures, 'pickFromGallery').mockImplementation(async () => {
    void nav.pushView(null);
    return [photo];
  });
  const cut = vi.spyOn(cropper, 'cropPicture').mockResolvedValue(undefined);
  await takeSquarePhoto('picture');
  expect(cut).not.toHaveBeenCalled();
});
