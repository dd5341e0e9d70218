import { expect, onTestFinished, test, vi } from 'vitest';
import { uploadImageAction } from '#/api/upload_action';
import { nav, openApp } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { Group } from '#/model/group';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../../sandbox/test_services';
import { ClubEditorState } from './club_editor_state';

const [OWNER, CLUB] = [100001, 3001]; // 红娘晓月
const photo = { path: 'square.jpg' } as never;

const EDITOR = '/blind_date_bar/create';

async function open(mode: string, club = new Group({})) {
  openApp({ '/index': { view: () => null }, [EDITOR]: { view: () => null } }, '/index');
  void nav.push(EDITOR);
  const editor = new ClubEditorState(nav.current, mode, club).begin();
  onTestFinished(() => editor.end());
  await vi.waitFor(() => expect(editor.details).toBe('here'));
  return editor;
}

test('a picture that can’t be sent leaves the club as it is, until it goes out', async () => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const upload = vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValueOnce('').mockResolvedValue('/new.png');
  as({ id: OWNER, gender: 2 });
  const editor = await open('edit', new Group({ gid: CLUB }));
  const club = world.clubs.find(({ gid }) => gid === CLUB);
  editor.photo = photo;
  await editor.saving.run();
  expect(club?.draft).toBe(undefined);
  await editor.saving.run();
  expect(club?.draft).toEqual({ name: club?.name, desc: club?.desc, portrait: '/new.png' });
  expect(upload).toHaveBeenCalledTimes(2);
});

test('a club is founded with its name, words and picture, and then leads home', async () => {
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(uploadImageAction, 'uploadImage').mockResolvedValue('/new.png');
  const told = vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(undefined as never);
  const owner = 100023;
  as({ id: owner, gender: 1 });
  const { length } = world.clubs;
  const editor = await open('create');
  editor.typeName('一起看海');
  editor.typeIntro('周末去海边');
  const nextIntro = () => new ClubEditorState(nav.current, 'create', new Group({})).intro;
  expect(nextIntro()).toBe('周末去海边'); // the phone may end the app while the gallery is open
  await editor.saving.run();
  expect(world.clubs).toHaveLength(length); // it needs a picture
  editor.photo = photo;
  await editor.saving.run();
  expect(world.clubs.at(-1)).toMatchObject({
    owner,
    draft: { name: '一起看海', desc: '周末去海边', portrait: '/new.png' },
  });
  expect([told.mock.calls.length, nav.stack.map(({ name }) => name)]).toEqual([1, ['/index']]);
  expect(nextIntro()).toBe('');
});
