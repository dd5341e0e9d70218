import { beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { emiter } from '#/base/events';
import { jumpUtil } from '#/components/open_person';
import * as jumps from '#/features/room/jump_to_room';
import { InRoomInfo, LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { HideInfo, UserNobleInfo } from '#/model/user_details';
import { type AvatarTap, handleUserAvatarTap } from './avatar_tap';

let steps: string[];
const show = vi.fn();

const visiting = (state = 1, roomId = 'visited') => ({ inRoomInfo: new InRoomInfo({ roomId, state }) });
const live = (state = 1) => ({ liveinfo: new LiveInfoModel({ roomId: 'own', state, roomType: 'LIVE' }) });
const hiding = { nobleInfo: new UserNobleInfo({ noble: 4 }), hideInfo: new HideInfo({ hideSelf: 1 }) };
const person = (more: Partial<UserInfo> = {}) => new UserInfo({ id: 7, alinestatus: 0, ...more });

async function tap(user: UserInfo, options: AvatarTap = {}) {
  handleUserAvatarTap({ user, maidianFunc: () => steps.push('tracked'), ...options }, show);
  await new Promise((done) => setTimeout(done));
  return steps.splice(0);
}

beforeEach(() => {
  steps = [];
  show.mockReset();
  emiter.off('feed_click_details');
  emiter.on('feed_click_details', (part) => steps.push(`details of ${part}`));
  vi.spyOn(jumps, 'jumpToRoom').mockImplementation(async ({ roomId }, source, { actionToken } = {}) => {
    steps.push(`room ${roomId} by "${source}" with "${actionToken}"`);
    return true;
  });
  vi.spyOn(jumpUtil, 'jumpToUserDataPage').mockImplementation(async (who, { fromPage, enter } = {}) => {
    steps.push(`page of ${typeof who === 'number' ? who : who.id} from "${fromPage}" by "${enter}"`);
    return person();
  });
  vi.spyOn(maidianApi, 'upload').mockImplementation((event, _, info) => {
    steps.push(info ? `${event} ${JSON.stringify(info)}` : event);
  });
});

const page = ['page of 7 from "" by ""', 'tracked', 'details of head'];

test.each<[string, Partial<UserInfo>, AvatarTap, string[]]>([
  ['somebody in no room', {}, {}, page],
  ['the room visited before the own', { ...visiting(), ...live() }, {}, ['room visited by "" with ""', 'tracked']],
  ['the own room', { ...visiting(2), ...live() }, { actionToken: 't' }, ['room own by "" with "t"', 'tracked']],
  ['rooms that are closed', { ...visiting(0), ...live(2) }, {}, page],
  ['a room without a number', visiting(1, ' '), {}, page],
  ['a noble who hides', { ...visiting(), ...live(), ...hiding }, {}, page],
  ['a place that shows no rooms', visiting(), { showOnliveStatus: false }, page],
  ['a place with an act of its own', visiting(), { jumpToSpecialFunc: () => steps.push('own') }, ['own']],
  ['a place for pages', visiting(), { jumpToUserDataPage: true, jumpToSpecialFunc: () => steps.push('own') }, page],
])('a tap on %s', async (_, user, options, expected) => {
  expect(await tap(person(user), options)).toEqual(expected);
});

test('tells where it came from', async () => {
  const extraMap = { position: 3, feed_id: 'f', other: 1 };
  const from = (fromPage: string, user = person(visiting())) => tap(user, { fromPage, extraMap });
  const moment = (target: string) =>
    expect.stringMatching(`^feed_click .*"target":"${target}".*"feed_id":"f".*"position":3`);

  expect(await from('dynamic_recommend')).toEqual(['room visited by "feed" with ""', 'tracked', moment('blind')]);
  expect(await from('dynamic_recommend', person())).toEqual([
    'page of 7 from "dynamic_recommend" by "feed"',
    'tracked',
    'details of head',
    moment('head'),
  ]);
  expect(await from('recommend', person(live()))).toEqual([
    'homepagev2_touxiangclick',
    'homepagev2_jinfang {"position":3}',
    'room own by "recommend" with ""',
    'tracked',
  ]);
  expect(await from('recommend')).not.toContain('homepagev2_jinfang {"position":3}');
  expect(await from('blindgroup')).toContain('blindgroup_click_member {"to_uid":7,"blind":"1"}');
  expect(await from('news', person())).toContain('page of 7 from "news" by ""');
  expect(await from('elsewhere', person())).toContain('page of 7 from "elsewhere" by "elsewhere"');
  expect(await from('myFriendsPage', person())).toEqual(
    expect.arrayContaining(['friend_myself_click {"position":"head"}', 'maillist_dating_Closefriendlist {}']),
  );
});

test.each([true, false])('a room that can’t be entered counts as over if the server says so: %s', async (isOver) => {
  vi.spyOn(jumps, 'jumpToRoom').mockImplementation(async (room) => {
    room.isOver = isOver;
    return false;
  });
  const user = person(live());
  await tap(user);
  expect([user.liveinfo?.state, show.mock.calls]).toEqual(isOver ? [0, [[user]]] : [1, []]);
});

test('learns from the page, unless it shows somebody else or nobody', async () => {
  const shown = vi.spyOn(jumpUtil, 'jumpToUserDataPage');
  const newer = person({ nick: 'new' });
  shown.mockResolvedValue(newer);
  await tap(person());
  expect(show.mock.calls).toEqual([[newer]]);
  shown.mockResolvedValue(new UserInfo({ id: 8 }));
  expect(await tap(person())).toEqual(['tracked', 'details of head']);
  shown.mockResolvedValue(undefined);
  expect(await tap(person(), { fromPage: 'blindgroup' })).toEqual(['tracked']);
  expect(show).toHaveBeenCalledTimes(1);
});
