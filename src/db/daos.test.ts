import { beforeEach, expect, test } from 'vitest';
import {
  FacialAnimationEntity,
  GiftBundleEntity,
  ImConversationPrefEntity,
  PendingSendVoiceMsgEntity,
  ShownConversationEntity,
  VoiceMsgEntity,
} from './entities';
import { MorvaDatabase } from './morva_database';

let db: MorvaDatabase;
let opened = 0;

beforeEach(async () => {
  db = await MorvaDatabase.open(`daos_${opened++}.db`);
});

const shown = (targetId: number, userId = 1) => new ShownConversationEntity({ userId, targetId, conType: 1 });

test('rows come back as they were stored, each in place of the one with its key', async () => {
  async function expectKept<E>(row: E, insert: (row: E) => Promise<number>, find: () => Promise<E | undefined>) {
    expect(await find()).toBeUndefined();
    await insert(row);
    await insert(row);
    expect(await find()).toEqual(row);
  }
  const { imConversationPrefDao, voiceMsgDao, giftBundleDao, facialAnimationDao, shownConversationDao } = db;
  await expectKept(
    new ImConversationPrefEntity({ userId: 1, targetId: 2, prefVoiceInput: 0 }),
    imConversationPrefDao.insertImConversationPref,
    () => imConversationPrefDao.findImConversationPrefByUserIdAndTargetId(1, 2),
  );
  await expectKept(
    new VoiceMsgEntity({ msgId: 7, conType: 1, localPath: '', remoteUrl: "it's?", sentTimestamp: 3e12 }),
    voiceMsgDao.insertVoiceMsg,
    () => voiceMsgDao.findVoiceMsgById(7),
  );
  await expectKept(
    new GiftBundleEntity({ id: 1, name: 'rose', md5: 'm', size: 9 }),
    giftBundleDao.insertGiftBundle,
    () => giftBundleDao.findGiftBundleById(1),
  );
  await expectKept(
    new FacialAnimationEntity({ id: 1, animationPath: '/a.gif', md5: 'm' }),
    facialAnimationDao.insertFacialAnimation,
    () => facialAnimationDao.findFacialAnimationById(1),
  );
  await expectKept(shown(2), shownConversationDao.insertShownConversation, () =>
    shownConversationDao.findShownConversationByParams(1, 2, 1),
  );
});

test('a recording is given the next id, and is found, changed and deleted by it', async () => {
  const dao = db.pendingSendVoiceMsgDao;
  const made = [1, 2].map((duration) => new PendingSendVoiceMsgEntity({ duration, uploadFailedTimes: 0 }));
  for (const recording of made) recording.id = await dao.insertPendingToSendVoiceMsg(recording);
  const [first, second] = made as [PendingSendVoiceMsgEntity, PendingSendVoiceMsgEntity];
  expect([first.id, second.id]).toEqual([1, 2]);

  second.uploadFailedTimes = 1;
  expect(await dao.updatePendingToSendVoiceMsg(second)).toBe(1);
  expect(await dao.findPendingSendVoiceMsgById(2)).toEqual(second);
  expect(await dao.deletePendingToSendVoiceMsg(second)).toBe(1);
  expect(await dao.findPendingSendVoiceMsgById(1)).toEqual(first);

  const unknown = new PendingSendVoiceMsgEntity({ duration: 5 });
  for (const row of [second, unknown]) {
    expect(await dao.updatePendingToSendVoiceMsg(row)).toBe(0);
    expect(await dao.deletePendingToSendVoiceMsg(row)).toBe(0);
  }
});

test('conversations are found by user and type, in a file that has grown too', async () => {
  const dao = db.shownConversationDao;
  await db.sql.execute('ALTER TABLE shown_conversation ADD COLUMN latest_con_time INTEGER');
  for (const row of [shown(2), shown(3), shown(2, 9)]) await dao.insertShownConversation(row);
  expect(await dao.findShownConversationsByParams(1, 1)).toEqual([shown(2), shown(3)]);
  expect(await dao.findShownConversationsByParams(1, 3)).toEqual([]);
  expect(await dao.deleteShownConversation(shown(2))).toBe(1);
  expect(await dao.findShownConversationsByParams(1, 1)).toEqual([shown(3)]);
});

test('a column with a value of another type fails the reading', async () => {
  await db.sql.execute("INSERT INTO gift_bundle (id, size) VALUES (1, 'large')");
  await expect(db.giftBundleDao.findGiftBundleById(1)).rejects.toThrow('expected an integer, found string at size');
});
