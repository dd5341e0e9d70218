import { expect, test, vi } from 'vitest';
import * as pictures from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import * as toasts from '#/utils/toast/toast_util';
import { PhotoChoice } from './photo_choice';

test('a photo that is chosen once more isn’t added again', async () => {
  const photos = new PhotoChoice().begin();
  let copies = 0;
  const pick = async (...contents: string[]) => {
    const copy = async (content: string) => {
      const path = `${files.cache}/pictures/${copies++}.jpg`;
      await files.write(path, new TextEncoder().encode(content));
      return { path, width: 1, height: 1, kind: 'picture' as const, duration: 0 };
    };
    vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue(await Promise.all(contents.map(copy)));
    await photos.add();
  };
  await pick('sea', 'hill');
  await pick('hill', 'town');
  expect(photos.photos.map(({ picture }) => picture.path.at(-5))).toEqual(['0', '1', '3']);
  photos.end();
});

test('a toast tells that a chosen photo couldn’t be fetched from the cloud', async () => {
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(pictures, 'pickFromGallery').mockRejectedValue(new Error('no network'));
  await new PhotoChoice().begin().add();
  expect(toast.mock.calls).toEqual([['网络不好, 请稍后再试']]);
});

test('a progress indicator is shown while a chosen photo is fetched from the cloud', async () => {
  vi.useFakeTimers();
  const show = vi.spyOn(ShowProgressHud, 'showProgressHud').mockResolvedValue(undefined as never);
  vi.spyOn(pictures, 'pickFromGallery').mockReturnValue(new Promise(() => {}));
  void new PhotoChoice().begin().add();
  await vi.advanceTimersByTimeAsync(1000);
  expect(show).toHaveBeenCalledOnce();
});
