import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { jumpUtil } from '#/components/open_person';
import * as rooms from '#/features/room/jump_to_room';
import { SearchState } from './search_state';

test('an answer counts only while its text stands there', async () => {
  const answers = new Map<string, (answer: ApiResponse) => void>();
  vi.spyOn(userAction, 'doSearchUserInfo').mockImplementation(
    (text) => new Promise((resolve) => answers.set(text, resolve as never)),
  );
  const search = new SearchState().begin();
  const answer = async (text: string, ...uids: number[]) => {
    const people = uids.map((uid) => ({ uid }));
    answers.get(text)?.(new ApiResponse(0, '', (uids.length ? people : undefined) as never));
    await new Promise((done) => setTimeout(done));
  };
  const found = () => search.found.map(({ uid }) => uid);

  search.type('1');
  search.type('12');
  await answer('12', 12, 0);
  await answer('1', 1);
  expect(found()).toEqual([12]);
  search.type('123');
  search.type('');
  await answer('123', 123);
  expect([found(), search.isNobody]).toEqual([[], false]);
  search.type('4');
  await answer('4');
  expect(search.isNobody).toBe(true);
  search.type('45');
  expect(search.isNobody).toBe(false); // not known yet
  await answer('45');
  search.type('');
  expect(search.isNobody).toBe(false); // the earlier searches are shown
});

test('a search that was lost shows nobody found before, and can be tried again', async () => {
  const ask = vi.spyOn(userAction, 'doSearchUserInfo').mockResolvedValue(new ApiResponse(0, '', [{ uid: 5 }] as never));
  const search = new SearchState().begin();
  search.type('5');
  await vi.waitFor(() => expect(search.found).toHaveLength(1));
  ask.mockResolvedValueOnce(new ApiResponse(-1));
  search.type('56');
  await vi.waitFor(() => expect(search.hasFailed).toBe(true));
  expect([search.found, search.isNobody]).toEqual([[], false]);
  search.retry();
  await vi.waitFor(() => expect(search.found).toHaveLength(1));
  expect(search.hasFailed).toBe(false);
});

test('a tap leads into the room of a person who is live, or to the page of one who hides it', async () => {
  const live = { uid: 5, liveinfo: { room_id: 'r', state: 1 } };
  const hidden = { ...live, uid: 6, noble_info: { noble: 1 }, hide_info: { hide_self: 1 } };
  const people = [live, hidden];
  vi.spyOn(userAction, 'doSearchUserInfo').mockResolvedValue(new ApiResponse(0, '', people as never));
  const enter = vi.spyOn(rooms, 'jumpToRoom').mockResolvedValue(true);
  const openPage = vi.spyOn(jumpUtil, 'jumpToUserDataPage').mockResolvedValue(undefined);
  const search = new SearchState().begin();
  search.type('5');
  await vi.waitFor(() => expect(search.found).toHaveLength(2));
  for (const user of search.found) await search.open(user);
  expect([enter.mock.calls.map(([{ roomId }]) => roomId), openPage.mock.calls.map(([user]) => user)]).toEqual([
    ['r'],
    [6],
  ]);
});

test('what was searched for last comes first, and once', () => {
  const search = new SearchState().begin();
  for (const text of ['晓月', '苏念', '晓月', '']) {
    search.type(text);
    search.remember();
  }
  expect(search.history).toEqual(['晓月', '苏念']);
  expect(new SearchState().history).toEqual(['晓月', '苏念']);
});
