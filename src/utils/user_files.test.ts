import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dadavav } from '#/model/dadavav';
import { PopWindowCountListModel, PopWindowModel } from '#/model/pop_window';
import { UserInfo } from '#/model/user';
import { files } from '#/platform/storage/files';
import { PopWindowStorage } from './pop_window_storage';
import { TasteQuestionStorage } from './taste_question_storage';
import { UserFiles } from './user_files';

const numbers = new UserFiles<number[]>('Numbers', '_numbers.txt', JSON.parse);
const login = (id?: number) => {
  Dadavav.instance.currentLogonUser = id === undefined ? undefined : new UserInfo({ id });
};

beforeEach(() => login(42));
afterEach(async () => {
  for (const folder of ['Numbers', 'PopWindow', 'TasteQuestion']) await files.remove(`${files.documents}/${folder}`);
  login();
});

test('changes made without waiting are all kept, in a file for each user', async () => {
  for (const next of [1, 2, 3]) void numbers.change((old = []) => [...old, next]);
  const mine = numbers.read();
  login(43);
  expect(await numbers.read()).toBeUndefined();
  expect(await mine).toEqual([1, 2, 3]);
  expect(await files.readText(`${files.documents}/Numbers/42_numbers.txt`)).toBe('[1,2,3]');
});

test('a file that cannot be read is begun anew', async () => {
  await files.write(`${files.documents}/Numbers/42_numbers.txt`, '[1,');
  expect(await numbers.read()).toBeUndefined();
  expect(await numbers.change((old = []) => [...old, 4])).toBe(true);
  expect(await numbers.read()).toEqual([4]);
});

test('a change that cannot be written returns false and does not stop the next', async () => {
  vi.spyOn(files, 'write').mockRejectedValueOnce(new Error('full'));
  expect(await Promise.all([1, 2].map((next) => numbers.change((old = []) => [...old, next])))).toEqual([false, true]);
  expect(await numbers.read()).toEqual([2]);
  login();
  expect([await numbers.change(() => [5]), await numbers.read()]).toEqual([false, undefined]);
});

test('counts of windows come back', async () => {
  expect(await PopWindowStorage.readPopWindowToFile()).toBeUndefined();
  const counts = new PopWindowCountListModel();
  counts.show(new PopWindowModel({ id: 1, endTime: 100 }), '2024年01月01', 10);
  void PopWindowStorage.writePopWindowToFile(counts);
  expect(await PopWindowStorage.readPopWindowToFile()).toEqual(counts);
});

test('answered cards stay answered, however long their keys are', async () => {
  const { readTasteQuestionFromFile: read, writeTasteQuestionToFile: write } = TasteQuestionStorage;
  expect(await read(77)).toEqual([]);
  const long = '121709352000123456789';
  void write(['12345'], 77);
  void write([long], 77); // by a card that was shown before the first was answered
  expect(await read(77)).toEqual(['12345', long]);
  const path = `${files.documents}/TasteQuestion/42_77_taste_question.txt`;
  expect(await files.readText(path)).toBe(`[12345, ${long}]`);
  await files.write(path, '["12345", "13346"]');
  expect(await read('77')).toEqual(['12345', '13346']);
  await files.write(path, '{"12345": 1}');
  expect(await read(77)).toEqual([]);
});
