import { expect, test } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { HOME, leaveRoomPages, openLastPage } from './room_pages';

const [FORM, CHAT, ROOM, END] = ['/dynamics/edit', '/im_screen', '/live_room', '/live_stop'] as const;
const leave = () => leaveRoomPages();
const end = () => void openLastPage(END, {} as never);

test.each<[what: string, before: readonly string[], way: () => void, after: readonly string[]]>([
  ['goes on with what he was writing', [HOME, FORM, CHAT, ROOM], leave, [HOME, FORM]],
  ['does so when the host has closed it, too', [HOME, FORM, CHAT, ROOM], end, [HOME, FORM, END]],
  ['finds no room below what he has written there', [HOME, ROOM, FORM], end, [HOME, END]],
  ['is at home otherwise', [HOME, CHAT, ROOM], leave, [HOME]],
])('whoever leaves a room %s', (_what, before, way, after) => {
  openApp(Object.fromEntries([HOME, FORM, CHAT, ROOM, END].map((name) => [name, { view: () => null }])), HOME);
  for (const name of before.slice(1)) void nav.push(name as typeof CHAT, {} as never);
  way();
  expect(nav.stack.map(({ name }) => name)).toEqual(after);
});
