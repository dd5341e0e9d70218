/*
 * Tests voices from download to playing and from recording to sending. Rows and files go through
 * the app's own `DbUtil` and `files`, while network, sound and message sending are replaced where
 * a test needs it. Anna is logged in before each test and Ben is the other side; the helpers build
 * the messages between them. What is playing is state of the whole module, so it is cleared after
 * each test.
 */
import { DeviceEventEmitter } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { uploadVoiceAction } from '#/api/upload_action';
import { userAction } from '#/api/user_action';
import { md5Hex } from '#/base/crypto';
import { emiter } from '#/base/events';
import { settings } from '#/config/settings';
import { QvVoiceMessage } from '#/control/message/contents';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { clearConversation } from '#/features/conversations/clear_conversation';
import { OwnSignaturePlayer } from '#/features/voice_signature/signature_player';
import { UserInfo } from '#/model/user';
import { UserVoiceInfo } from '#/model/user_details';
import { imClient } from '#/platform/im/im_client';
import type { ImMessage } from '#/platform/im/types';
import * as player from '#/platform/media/player';
import { files } from '#/platform/storage/files';
import * as toasts from '#/utils/toast/toast_util';
import { as } from '../../../../sandbox/test_services';
import type { ChatController } from '../chat_controller';
import { type ImMessageRow, ImMessageVoice } from '../messages';
import { registerImMessageDispatcher } from '../open_chats';
import { ChatVoices } from './chat_voices';
import { audioFileLocalPath, keepVoice, pathOf, voiceMsgEntityOf } from './kept_voices';
import { VoiceMsgDownloadManager } from './voice_msg_download_manager';
import { VoiceMsgPlayerManager } from './voice_msg_player_manager';
import { VoiceMsgUploadManager } from './voice_msg_upload_manager';

const [anna, ben] = [100021, 100059];
const ours = `${settings.server}/sandbox/file`;
/**
 * The stubbed `fetch` answers every address with these bytes, so a download matches exactly when
 * the message tells their `md5` or none.
 */
const sound = new Uint8Array([1, 2, 3]);
const md5 = md5Hex(sound);

/**
 * The target is Ben whoever sends, as the conversation is named after the other side. Only
 * direction and sender change with `from`.
 */
const recordOf = (messageId: number, from: number, content: QvVoiceMessage): ImMessage => ({
  ...{ conversationType: 1, targetId: String(ben), messageId, messageUId: `u${messageId}`, sentTime: Date.now() },
  ...{ messageDirection: from === anna ? 1 : 2, senderUserId: String(from), objectName: 'QV:VoiceMsg' },
  ...{ sentStatus: 30, receivedStatus: 0, content },
});
/**
 * `told` is the MD5 that the message claims, not the one of the file: another value stands for a
 * changed file, an empty one for a message without it.
 */
const received = (id: number, remoteUrl: string, told = md5) =>
  new ImMessageVoice({
    sender: new UserInfo({ id: ben }),
    rcMsg: recordOf(id, ben, new QvVoiceMessage({ remoteUrl, duration: 3000, md5: told })),
  });

beforeEach(() => {
  as({ id: anna, gender: 2 });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined);
  vi.stubGlobal('fetch', async () => new Response(sound));
});
// Otherwise the next test would stop the voice left over here, and its `onOver` would be called in
// the middle of that test.
afterEach(() => VoiceMsgPlayerManager.stopAllPlayingVoiceMsgs());

// The last column is the name at the end of the stored path, or undefined where the download must
// fail. A slash in the query doesn't count as a path, so `a2.m4a?x=1/2` gives `a2.m4a`. Names that
// begin with a dot or contain `%` are refused, as they could point out of the folder.
test.each<[what: string, address: string, md5: string, name: string | undefined]>([
  ['of ours', `${ours}/a1.m4a`, md5, 'a1.m4a'],
  ['without a mark', `${ours}/a2.m4a?x=1/2`, '', 'a2.m4a'],
  ['that was changed', `${ours}/a3.m4a`, 'other', undefined],
  ['of another host', 'https://elsewhere.invalid/a4.m4a', md5, 'a4.m4a'],
  ['that leads out of its folder', `${ours}/..%2F..%2Fkeys`, md5, undefined],
  ['that names the folder above', `${ours}/..`, md5, undefined],
  ['of no host', 'javascript:a5.m4a', md5, undefined],
])('a file %s', async (_what, address, told, name) => {
  // A random id, so that a case doesn't meet the row that another one stored.
  const voice = received(Math.floor(Math.random() * 1e9), address, told);
  // Taken before the download to compare with afterwards. The folder may not exist yet, which
  // counts as empty.
  const before = await files.list(pathOf('').slice(0, -1)).catch(() => []);
  const path = name && pathOf(`${md5Hex(address)}-${name}`);
  // The same failure has two forms: the download gives an empty text, the lookup undefined.
  expect(await VoiceMsgDownloadManager.startDownload(voice)).toBe(path ?? '');
  expect(await audioFileLocalPath(voice)).toBe(path);
  // A failure must leave nothing behind: `forget` deletes the row, and a file with the wrong MD5
  // is removed, so the folder lists the same as before.
  if (!name)
    expect([await voiceMsgEntityOf(voice), await files.list(pathOf('').slice(0, -1))]).toEqual([undefined, before]);
});

test('two voices whose addresses end alike have files of their own', async () => {
  // Both addresses end in `1.m4a`; only the hash of the whole address keeps the files apart. The
  // second message tells no MD5, because its bytes will differ from `sound`.
  const [hers, his] = [received(11, `${ours}/hers/1.m4a`), received(12, `${ours}/his/1.m4a`, '')];
  const path = await VoiceMsgDownloadManager.startDownload(hers);
  // Other bytes for the second download, or an overwritten first file would look unchanged.
  vi.stubGlobal('fetch', async () => new Response(new Uint8Array([6])));
  await VoiceMsgDownloadManager.startDownload(his);
  expect(await files.read(path)).toEqual(sound);
});

test('a reused message id doesn’t lead to the file of the old voice', async () => {
  // Stores a row and a file under id 7. The second voice has the same id but another address, so
  // that row must not count for it.
  await VoiceMsgDownloadManager.startDownload(received(7, `${ours}/old.m4a`));
  expect(await audioFileLocalPath(received(7, `${ours}/new.m4a`))).toBeUndefined();
});

test('one voice plays at a time, and one that is stopped while it loads doesn’t play', async () => {
  const heard: string[] = [];
  vi.spyOn(player, 'playSound').mockImplementation((_source, { onEnd } = {}) => {
    heard.push('plays');
    setTimeout(() => onEnd?.(), 20);
    return { stop: () => heard.push('stops') };
  });
  await files.write(pathOf('b.m4a'), sound);
  const play = (id: number) =>
    VoiceMsgPlayerManager.startPlay(id, pathOf('b.m4a'), { onOver: (how) => heard.push(`${id} ${how}`) });
  await play(1);
  // Not awaited: `play` has stopped voice 1 and is still looking up the address of voice 2 when
  // the next line stops that one.
  const second = play(2);
  VoiceMsgPlayerManager.stopPlay(2);
  expect(await second).toBe(false);
  // 'plays' occurs once, since voice 2 was stopped before its sound was made. Each stop silences
  // the sound first and then tells the listener.
  expect(heard).toEqual(['plays', 'stops', '1 stopped', '2 stopped']);
});

test('a voice stops when the headphones are unplugged', async () => {
  await files.write(pathOf('c.m4a'), sound);
  const stop = vi.fn();
  vi.spyOn(player, 'playSound').mockReturnValue({ stop });
  await VoiceMsgPlayerManager.startPlay(1, pathOf('c.m4a'), { onOver() {} });
  // Listeners run within `emit`, so the result can be checked at once.
  DeviceEventEmitter.emit('headphonesOff');
  expect(stop).toHaveBeenCalledOnce();
});

// Neither way of playing gives back a promise here, which is why the test waits for `playSound`
// instead.
test.each<[what: string, play: () => void]>([
  ['a voice message', () => void VoiceMsgPlayerManager.startPlay(1, pathOf('c.m4a'), { onOver() {} })],
  ['a voice signature', () => new OwnSignaturePlayer(new UserVoiceInfo({ voiceSignature: pathOf('c.m4a') })).tap()],
])('%s stops when the app goes to the background', async (_, play) => {
  await files.write(pathOf('c.m4a'), sound);
  const stop = vi.fn();
  const start = vi.spyOn(player, 'playSound').mockReturnValue({ stop });
  play();
  // The pause must come after the sound exists. Before that there would be nothing whose `stop`
  // could be called.
  await vi.waitFor(() => expect(start).toHaveBeenCalledOnce());
  emiter.emit('app_lifecycle_paused');
  expect(stop).toHaveBeenCalledOnce();
});

test('after a voice the next newer one that wasn’t heard plays', async () => {
  // All five come from Ben, also `own`: it is passed over because it is stored as heard. `heard`
  // gets no row, as it only serves as the voice to go on from.
  const [older, heard, own, next, last] = [31, 32, 33, 34, 35].map((id) => received(id, `${ours}/${id}.m4a`));
  for (const [voice, playStatus] of [
    [older, 0],
    [own, 1],
    [next, 0],
    [last, 0],
  ] as const)
    if (voice) await keepVoice(voice, { localPath: pathOf('d.m4a'), playStatus });
  const played: unknown[] = [];
  const hear = (voice: ImMessageVoice) => void played.push(voice);
  emiter.on('voice-msg-auto-play-start', hear);
  // Newest first, so the next newer voice is the one before it in the list.
  const rows = [last, next, own, heard, older];
  const voices = new ChatVoices({ messages: { rows } } as unknown as ChatController);
  // After `heard` comes `own`, which is skipped, then `next`. After `last` there is nothing newer.
  // One call starts one voice at most, so `last` isn't played as well.
  for (const voice of [heard, last]) if (voice) await voices.playNext(voice);
  emiter.off('voice-msg-auto-play-start', hear);
  expect(played).toEqual([next]);
});

test('a recording is stored until its message is sent, and sent once', async () => {
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  const recorded = new PendingSendVoiceMsgEntity({
    ...{ conType: 1, userId: anna, targetId: ben, localPath: pathOf('c.m4a'), duration: 2400, md5 },
    ...{ uploadFailedTimes: 0, recordTimestamp: Date.now() },
  });
  // The id is needed before the upload: calls are joined by it, and `deliver` looks the row up by
  // it.
  recorded.id = await waiting.insertPendingToSendVoiceMsg(recorded);
  // The first upload fails by giving no address; the later ones succeed.
  const upload = vi.spyOn(uploadVoiceAction, 'uploadVoice').mockResolvedValueOnce({ url: '', etag: '' });
  upload.mockResolvedValue({ url: `${ours}/c.m4a`, etag: '' });
  // The first check refuses the message, the next ones let it pass. It isn't reached in the first
  // run, which ends at the upload.
  const check = vi.spyOn(userAction, 'doCheckMessage').mockResolvedValueOnce(new ApiResponse(910, '不可以'));
  check.mockResolvedValue(new ApiResponse(0));
  const send = vi
    .spyOn(imClient, 'send')
    .mockImplementation(async (_type, _target, content) => recordOf(90, anna, content as QvVoiceMessage));
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);

  const go = () => VoiceMsgUploadManager.startUploadVoiceMsgAudio(recorded);
  // A failed upload doesn't count as a refusal: `uploadFailedTimes` stays 0, so the recording may
  // still go by itself.
  expect([await go(), VoiceMsgUploadManager.goesByItself(recorded)]).toEqual([false, true]); // not uploaded
  const weeksAgo = Date.now() - 30 * 86_400_000;
  expect(VoiceMsgUploadManager.goesByItself({ ...recorded, recordTimestamp: weeksAgo } as typeof recorded)).toBe(false);
  // The refusal sets `uploadFailedTimes` to 1 on this very object, which `goesByItself` then sees.
  expect([await go(), VoiceMsgUploadManager.goesByItself(recorded)]).toEqual([false, false]); // refused
  // The upload gave an empty `etag`, yet the stored MD5 is still that of the recording: only the
  // copy made for sending takes the `etag`.
  expect(await waiting.findPendingSendVoiceMsgById(recorded.id)).toMatchObject({ uploadFailedTimes: 1, md5 });
  // Two calls at once share one run and its result. The call after them finds the row gone and
  // gives true without sending.
  expect(await Promise.all([go(), go()])).toEqual([true, true]);
  expect(await go()).toBe(true);
  expect(send).toHaveBeenCalledOnce();
  expect(await waiting.findPendingSendVoiceMsgById(recorded.id)).toBeUndefined();
});

test('the chat shows a sent recording with its file, which isn’t downloaded again', async () => {
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  const recorded = new PendingSendVoiceMsgEntity({
    conType: 1,
    userId: anna,
    targetId: ben,
    localPath: pathOf('e.m4a'),
  });
  recorded.id = await waiting.insertPendingToSendVoiceMsg(recorded);
  await files.write(pathOf('e.m4a'), sound);
  vi.spyOn(uploadVoiceAction, 'uploadVoice').mockResolvedValue({ url: `${ours}/e.m4a`, etag: '' });
  vi.spyOn(userAction, 'doCheckMessage').mockResolvedValue(new ApiResponse(0));
  vi.spyOn(imClient, 'send').mockImplementation(async (_type, _target, content) =>
    recordOf(91, anna, content as QvVoiceMessage),
  );
  // Looks the file up at the moment the message is shown. A path that was stored only later would
  // come too late for the row.
  const shown = vi.fn((row: ImMessageRow) => audioFileLocalPath(row as ImMessageVoice));
  const close = registerImMessageDispatcher(1, String(ben), { onImMsgSend: shown, onImMsgReceived() {} });
  await VoiceMsgUploadManager.startUploadVoiceMsgAudio(recorded);
  close();
  expect(await shown.mock.results[0]?.value).toBe(pathOf('e.m4a'));
});

test('deleting a conversation deletes its unsent recordings', async () => {
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  const said = (targetId: number) => new PendingSendVoiceMsgEntity({ conType: 1, userId: anna, targetId });
  // The second recording is for another user and shows that only the given conversation is
  // cleared.
  for (const uid of [ben, 7]) await waiting.insertPendingToSendVoiceMsg(said(uid));
  await clearConversation({ conversationType: 1, targetId: String(ben), unreadMessageCount: 0, sentTime: 0 });
  const left = await Promise.all([ben, 7].map((uid) => waiting.findPendingSendVoiceMsgs(anna, 1, uid)));
  expect(left.map(({ length }) => length)).toEqual([0, 1]);
});

test('a recording whose conversation is deleted while it is uploaded isn’t sent', async () => {
  const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
  const recorded = new PendingSendVoiceMsgEntity({ conType: 1, userId: anna, targetId: ben, md5 });
  recorded.id = await waiting.insertPendingToSendVoiceMsg(recorded);
  // Deletes the row during the upload, so that it is gone when `deliver` looks for it before
  // sending.
  vi.spyOn(uploadVoiceAction, 'uploadVoice').mockImplementation(async () => {
    await waiting.deletePendingToSendVoiceMsg(recorded);
    return { url: `${ours}/c.m4a`, etag: '' };
  });
  // Forgets calls from earlier tests, which would otherwise count against the check below.
  const send = vi.spyOn(imClient, 'send').mockClear();
  await VoiceMsgUploadManager.startUploadVoiceMsgAudio(recorded);
  expect(send).not.toHaveBeenCalled();
});
