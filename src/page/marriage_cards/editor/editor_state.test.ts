/*
 * Drives CardEditor without a page: the tests set its fields or call its methods, run
 * `publishing`, and compare the outcome with the card stored in the simulated `world`. Toasts,
 * navigation, upload and compression are mocked before each test, so the calls can be counted and
 * no real picture is needed. Tests that need another outcome replace a mock before the step that
 * uses it.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { blindAction } from '#/api/blind_action';
import { uploadImageAction } from '#/api/upload_action';
import * as navigation from '#/base/navigation';
import { nav, type Route } from '#/base/navigation';
import { ChosenPhoto } from '#/components/photo_choice';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import * as pictures from '#/platform/media/pictures';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../../sandbox/test_services';
import { CardEditor } from './editor_state';

const picture = (path: string) => ({ path, width: 9, height: 9 });

beforeEach(() => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(nav, 'push').mockResolvedValue(undefined);
  vi.spyOn(uploadImageAction, 'uploadImage').mockImplementation(async (path) => `https://${path}`);
  vi.spyOn(pictures, 'compress').mockImplementation(async ({ path }) => picture(path));
});

/**
 * The random name gives each call a user of its own.
 */
function edit(fields: Partial<UserInfo> = {}) {
  const { id } = as(world.settle(`新来的${Math.random()}`, 2));
  // The fields have to be set before the editor is made, since its constructor copies the profile
  // and wouldn't see later changes.
  const me = Object.assign(Dadavav.instance.currentLogonUser ?? new UserInfo(), fields);
  const editor = new CardEditor({} as Route, false, false).begin();
  // Runs when the test fails as well, so no editor stays open into the next one.
  onTestFinished(() => editor.end());
  return { id, me, editor };
}

/**
 * Jumps to the last step without answering those before it, which works because publishing doesn't
 * ask nextEnabled. A count of 3 gives the paths 0, 1 and 2.
 */
function toPhotos(editor: CardEditor, count: number) {
  editor.stepIndex = editor.steps.length - 1;
  editor.choice.photos = Array.from({ length: count }, (_, i) => new ChosenPhoto(picture(`${i}`)));
}

/**
 * Fills in one text only; the introduction is left to each test.
 */
async function publish(editor: CardEditor) {
  editor.write('friend_require', '温柔');
  toPhotos(editor, 3);
  // Run directly because editor.next starts the act without giving back its promise.
  await editor.publishing.run();
}

// `known` answers the other two questions of the step, so only age and height can hold it back.
test.each([999, 0])('an unknown age (%i) or height has to be filled in first', (age) => {
  const known = { hometown: '湖北·黄冈', personalityTag: [{ name: '幽默', checked: 1 }] };
  const { editor } = edit({ gender: Gender.male, age, height: 0, ...known });
  expect(editor.nextEnabled).toBe(false);
  editor.cardParams.age = 30;
  expect(editor.nextEnabled).toBe(false);
  editor.cardParams.height = 170;
  editor.next();
  // The step has moved on to index 1, whose questions the profile leaves open.
  expect([editor.stepIndex, editor.nextEnabled]).toEqual([1, false]);
});

// An empty tag list lets the personality question pass. Women aren't asked for their height, so
// hometown is the one answer left that can block the step.
test('who is offered no words for his character goes on without them', () => {
  const { editor } = edit({ gender: Gender.female, age: 27, hometown: '湖北·黄冈', personalityTag: [] });
  expect(editor.nextEnabled).toBe(true);
  editor.cardParams.hometown = '';
  expect(editor.nextEnabled).toBe(false);
});

test('a changed card keeps the words of the old one, and new words are not lost to them', async () => {
  const { id, editor } = edit();
  world.marriageCards.publish(id, { pictures: 'a', aboutMe: '旧的介绍', aboutYou: '旧的要求' }, false);
  world.marriageCards.judge(id, false);
  editor.write('introduce_oneself', '新的介绍');
  // The new introduction is written while the old card is still loading. Waiting for both texts
  // shows that loading fills the missing one and leaves the other alone.
  await vi.waitFor(() => expect(editor.texts).toEqual({ introduce_oneself: '新的介绍', friend_require: '旧的要求' }));
  toPhotos(editor, 3);
  await editor.publishing.run();
  const card = { aboutMe: '新的介绍', aboutYou: '旧的要求', pictures: 'https://0,https://1,https://2' };
  expect(world.marriageCards.get(id)).toMatchObject(card);
  expect(nav.push).toHaveBeenCalledWith('/blind_date_my_card_b', expect.anything());
});

test('texts of the old card that could not be loaded stay as they are', async () => {
  // Set before the editor begins, because beginning starts the loading.
  vi.spyOn(blindAction, 'getMyBlindDateCardDetailInfo').mockResolvedValue(new ApiResponse(-1));
  const { id, editor } = edit();
  world.marriageCards.publish(id, { pictures: 'a', aboutMe: '旧的介绍', aboutYou: '旧的要求' }, false);
  world.marriageCards.judge(id, false);
  await publish(editor);
  expect(world.marriageCards.get(id)).toMatchObject({ aboutMe: '旧的介绍', aboutYou: '温柔' });
});

test('whose phone ends the app behind its camera finds his words again, until he has published them', async () => {
  const { editor } = edit();
  // Another editor for the same user, as after a restart: the words can reach it only through the
  // saved draft.
  const again = () => {
    const next = new CardEditor({ close: () => true } as unknown as Route, false, false).begin();
    onTestFinished(() => next.end());
    return next;
  };
  editor.write('introduce_oneself', '我喜欢爬山');
  const next = again();
  expect(next.texts.introduce_oneself).toBe('我喜欢爬山');
  await publish(next);
  // Read straight after the start, before the published card's own text can have loaded.
  expect(again().texts.introduce_oneself).toBeUndefined();
});

test('a card takes three photos; one that cannot be compressed is left out', async () => {
  const { id, editor } = edit();
  toPhotos(editor, 2);
  expect(editor.nextEnabled).toBe(false);
  toPhotos(editor, 3);
  expect(editor.nextEnabled).toBe(true);
  // Fails once only, so photo 0 drops out while 1 and 2 are still sent.
  vi.mocked(pictures.compress).mockRejectedValueOnce(new Error('broken'));
  await editor.publishing.run();
  expect(toasts.showToastWidget).toHaveBeenCalledWith('图片压缩出现异常');
  expect(world.marriageCards.get(id)?.pictures).toBe('https://1,https://2');
});

test('a user who has left the editor is not led to the card', async () => {
  const { editor } = edit();
  toPhotos(editor, 3);
  // Not awaited yet, so the editor ends while publishing is under way. Awaiting it afterwards
  // gives a wrong push the time to happen.
  const published = editor.publishing.run();
  editor.end();
  await published;
  expect(nav.push).not.toHaveBeenCalled();
});

test('whoever does something else by the time his card is published is left there', async () => {
  // Makes the check report that the user is elsewhere. The card is still stored and the editor
  // removed once, but no page is pushed.
  vi.spyOn(navigation, 'here').mockReturnValue(() => false);
  const { id, editor } = edit();
  const close = vi.spyOn(nav, 'remove').mockReturnValue();
  await publish(editor);
  expect(world.marriageCards.get(id)).toBeDefined();
  expect([close.mock.calls.length, vi.mocked(nav.push).mock.calls.length]).toEqual([1, 0]);
});
