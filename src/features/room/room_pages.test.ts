import { expect, test } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { HOME, leaveRoomPages, openLastPage } from './room_pages';

const [HALL, CHAT, ROOM, END] = ['/new_chat_room_list', '/im_screen', '/live_room', '/live_stop'] as const;
const leave = () => leaveRoomPages();
const end = () => void openLastPage(END, {} as never);

test.each<[what: string, before: readonly string[], way: () => void, after: readonly string[]]>([
  ['is back in the hall', [HOME, HALL, CHAT, ROOM], leave, [HOME, HALL]],
  ['is at home otherwise', [HOME, CHAT, ROOM], leave, [HOME]],
  ['reads how it has ended', [HOME, HALL, ROOM, CHAT], end, [HOME, END]],
])('whoever leaves a room %s', (_what, before, way, after) => {
  openApp(Object.fromEntries([HOME, HALL, CHAT, ROOM, END].map((name) => [name, { view: () => null }])), HOME);
  for (const name of before.slice(1)) void nav.push(name as typeof CHAT, {} as never);
  way();
  expect(nav.stack.map(({ name }) => name)).toEqual(after);
});
