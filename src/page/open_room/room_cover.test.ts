import { beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { roomAction } from '#/api/room_action';
import { uploadImageAction } from '#/api/upload_action';
import * as dialogs from '#/components/dialog/confirm_dialog';
import * as cropping from '#/features/avatar/crop/crop_picture';
import * as host from '#/platform/host';
import * as pictures from '#/platform/media/pictures';
import * as toasts from '#/utils/toast/toast_util';
import { RoomCover } from './room_cover';

const square = (side: number) => ({ path: `${side}`, width: side, height: side });
const TOO_SMALL = '像素小于300*300的照片，请重新选择';
const FAILED = '上传头像失败，请重新上传';
let toast: string[];

beforeEach(() => {
  toast = [];
  vi.spyOn(host, 'hostPlatform').mockReturnValue('web' as never);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((text) => void toast.push(String(text)));
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(pictures, 'compress').mockImplementation(async ({ width }) => square(width / 2));
});

test.each<
  [what: string, cut: (number | undefined)[], url: string, code: number, cover: [string, number], told: string[]]
>([
  ['is looked at by the house', [300], 'new', 0, ['new', 1], []],
  ['is chosen anew where too little was left of it', [299, undefined, 300], 'new', 0, ['new', 1], [TOO_SMALL]],
  ['stays the old one where the new one did not arrive', [300], '', 0, ['old', 0], [FAILED]],
  ['stays the old one where the server refuses the new one', [300], 'new', 500, ['old', 0], [FAILED]],
])('a cover %s', async (_what, cut, url, code, expected, told) => {
  const gallery = vi
    .spyOn(pictures, 'pickFromGallery')
    .mockResolvedValue([{ ...square(800), kind: 'picture', duration: 0 }]);
  vi.spyOn(cropping, 'cropPicture').mockImplementation(async () => {
    const side = cut.shift();
    return side === undefined ? undefined : square(side);
  });
  vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValue(url);
  vi.spyOn(roomAction, 'doUploadRoomPic').mockResolvedValue(new ApiResponse(code));
  const times = cut.length;
  const cover = new RoomCover();
  cover.roomPic = 'old';
  await cover.choose();
  expect([[cover.roomPic, cover.auditState], toast]).toEqual([expected, told]);
  expect(gallery).toHaveBeenCalledTimes(times);
});
