import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import * as pops from '#/components/dialog/picture_pops';
import { promptAtOnce } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as pictures from '#/platform/picture';
import { files } from '#/platform/storage/files';
import { showPopWindow } from './pop_window';

const shown: string[] = [];
const window = (id: number, count: number) => ({
  id,
  pic_url: `http://pictures.invalid/${id}.png`,
  count,
  display_type: 1,
});

beforeEach(async () => {
  shown.length = 0;
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's' });
  await files.remove(`${files.documents}/PopWindow`);
  vi.spyOn(pops, 'showPopPageView').mockImplementation(async ({ imageUrl }) => void shown.push(imageUrl.slice(-5, -4)));
  promptAtOnce();
  vi.spyOn(activityAction, 'doGetPopWindowList').mockResolvedValue(
    new ApiResponse(0, '', { pop_window: [window(1, 1), window(2, 2)] }),
  );
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

test('announces one thing at a start, each as often as it may, and counts only what was seen', async () => {
  const fetched = vi.spyOn(pictures, 'fetchPicture').mockResolvedValue(false);
  await showPopWindow();
  expect(shown).toEqual([]);
  fetched.mockResolvedValue(true);
  for (let start = 0; start < 5; start++) await showPopWindow();
  expect(shown).toEqual(['1', '2', '2']);
});

test('a broken picture holds back only its own announcement', async () => {
  vi.spyOn(pictures, 'fetchPicture').mockImplementation(async (address) => !address.includes('/1.'));
  for (let start = 0; start < 3; start++) await showPopWindow();
  vi.spyOn(pictures, 'fetchPicture').mockResolvedValue(true);
  await showPopWindow();
  expect(shown).toEqual(['2', '2', '1']);
});
