/*
 * Follows a picture from the gallery to its message, and through what happens if the way is cut
 * short. `choose` starts `ChatPictures`, which keeps a copy of the picture, shows a row and lets
 * `Deliveries` upload and send it; the copy goes once it is sent. Each test decides by its
 * `uploadImage` how the upload ends, and `reads` waits for the states that the image rows should
 * have. A chat opened later finds the copies that are left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { uploadImageAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { permissionUtil } from '#/components/permission_util';
import { UnlockWay } from '#/control/message/reply_cache';
import * as phone from '#/features/login/not_bind_wechat_controller';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { SentStatus } from '#/platform/im/types';
import * as pictures from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import { as } from '../../../sandbox/test_services';
import { ChatController } from './chat_controller';
import { ChatPictures } from './chat_pictures';
import { localMessage } from './compose';
import { Deliveries } from './deliveries';
import * as limits from './limited_media';
import { findUnsent, keepUnsent } from './unsent_pictures';

const [anna, ben] = [100021, 100059];
let chat: ChatController;

beforeEach(() => {
  as({ id: anna, gender: 2 });
  vi.spyOn(phone, 'withPhone').mockImplementation(async (_where, act) => void act());
  vi.spyOn(permissionUtil, 'checkStoragePermission').mockResolvedValue(true);
  // Nothing to unlock first, so `choose` gets as far as the gallery.
  vi.spyOn(limits, 'neededFor').mockReturnValue(UnlockWay.none);
  vi.spyOn(userAction, 'doCheckMessage').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(pictures, 'compress').mockImplementation(async (picture) => picture);
  // The history stays empty even after a picture was sent. An image row in a newly opened chat
  // therefore comes from the kept copies and from nowhere else.
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  let id = 0;
  vi.spyOn(imClient, 'send').mockImplementation(async (_type, _target, content) => ({
    ...localMessage(chat, '', SentStatus.Sent),
    ...{ messageId: ++id, objectName: content.getObjectName(), content },
  }));
});
afterEach(() => {
  chat.end();
  registry.clear();
});

/**
 * `chat` is set before the first `await`, so a caller that doesn't wait for `open` can use it at
 * once.
 */
async function open() {
  chat = new ChatController({ kind: 'full', user: new UserInfo({ id: ben }) }).begin();
  vi.spyOn(chat, 'maySay').mockResolvedValue(true);
  await chat.messages.opening;
}
/**
 * Writes a real file, because the picture is copied from its path. It returns before the picture
 * is sent or even shown; `reads` does the waiting.
 */
async function choose(name: string) {
  const path = `/cache/${name}.jpg`;
  await files.write(path, name);
  vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue([
    { path, width: 4, height: 3, kind: 'picture', duration: 0 },
  ]);
  chat.part(ChatPictures)?.choose();
}
/** What became of them, the oldest first. */
const reads = (...states: number[]) =>
  vi.waitFor(() => {
    const rows = chat.messages.rows.filter(({ type }) => type === 'image');
    // The rows stand newest first, hence the `reverse`. This passes at the first match, so where
    // nothing should change, a test has to pause before it asks.
    expect(rows.map(({ rcMsg }) => rcMsg?.sentStatus).reverse()).toEqual(states);
  });

test('an unsent picture stays in its chat, also after a restart, until it is sent', async () => {
  // The first picture uses up this answer and fails; later uploads get the address below.
  const upload = vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValueOnce('');
  upload.mockResolvedValue('https://pictures/1.jpg');
  await open();
  await choose('first');
  await reads(SentStatus.Failed);
  await choose('second');
  await reads(SentStatus.Failed, SentStatus.Sent);

  chat.end();
  await open();
  // The second picture was sent and its copy dropped, so just the first comes back.
  await reads(SentStatus.Failed);
  const [left] = chat.messages.rows.filter(({ type }) => type === 'image');
  if (left) chat.part(Deliveries)?.send(left);
  await reads(SentStatus.Sent);

  chat.end();
  await open();
  // An empty list would match before the chat has looked for kept copies, so it gets time to do
  // so.
  await new Promise((soon) => setTimeout(soon, 50));
  await reads();
});

test('a picture chosen while the chat still loads shows once', async () => {
  let finishUpload = (_address: string) => {};
  let tellHistory = (_messages: []) => {};
  vi.spyOn(uploadImageAction, 'uploadImage').mockReturnValue(new Promise((done) => (finishUpload = done)));
  // Holds back the first page, so the picture is chosen before `onOpened` runs. That hook then
  // finds the kept copy of a picture which already has a row, and must not add a second.
  vi.mocked(imClient.getHistory).mockReturnValueOnce(new Promise((done) => (tellHistory = done)));
  const opening = open();
  await choose('early');
  await reads(SentStatus.Sending);
  tellHistory([]);
  await opening;
  await new Promise((soon) => setTimeout(soon, 50));
  await reads(SentStatus.Sending);
  finishUpload('https://pictures/1.jpg');
  await reads(SentStatus.Sent);
});

test('a picture that was being sent when the app ended stands in its chat, and a tap sends it', async () => {
  vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValue('https://pictures/1.jpg');
  await files.write('/cache/left.jpg', 'left');
  const to = { conversationType: 1, targetId: String(ben) } as const;
  // Keeps a copy with no chat open and no sending under way, which is what an app that ended in
  // the middle leaves behind. The row hence starts as failed and waits for a tap.
  await keepUnsent(to, { path: '/cache/left.jpg', width: 4, height: 3 }, Date.now());
  await open();
  await reads(SentStatus.Failed);
  const [left] = chat.messages.rows;
  if (left) chat.part(Deliveries)?.send(left);
  await reads(SentStatus.Sent);
  // The copy has to be gone, or the next chat would offer the sent picture again.
  expect(await findUnsent(chat)).toEqual([]);
});
