import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { datingAction } from '#/api/dating_action';
import { dynamicAction } from '#/api/dynamic_action';
import { groupAction } from '#/api/group_action';
import { nav } from '#/base/navigation';
import type { Json } from '#/base/record';
import { Txt } from '#/base/views/txt';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { Gender } from '#/model/gender';
import { Group } from '#/model/group';
import { momentsOf } from '#/model/moment';
import { RoomInfo } from '#/model/room';
import { TopicInfo } from '#/model/topic';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { webRoutes } from '#/page/web/web_routes';
import { askedUser, enter } from './home';

/** Not opened from a home page as it stands: the start, and what needs a room, a camera or a call. */
const ELSEWHERE =
  /^\/$|^\/index$|^\/lab$|room$|_stop$|^\/private_|camera|scanner|beautyRoom|live_one_call|login_face_verify/;

/** So many milliseconds without anything new, and a page is complete. */
const STILL = 300;
/** So many, and there is nothing to wait for. */
const LONGEST = 10_000;
/** One page has gone before the next one comes. */
const GONE = 450;

/**
 * For `npm run bench`: `lab.names` are the routes of the pages that can be opened over the home page, `lab.open(name)`
 * opens one and gives the milliseconds until most of it is there. `lab.empty()` does so with an empty page. For `npm
 * run silence`: `lab.load()` gets the code of all, `lab.show(name)` opens one, a user's "card" or a room, until
 * `lab.close()`.
 */
export default function PagesLab() {
  useEffect(() => void start(), []);
  return null;
}

async function start() {
  await enter(askedUser);
  const args = await anything();
  const names = nav.names.filter((name) => !ELSEWHERE.test(name) && !(name in webRoutes));
  const view = nav.view as (name: string, args: object) => ReactNode;
  const open = (name: string) => timed(view(name, args));
  const empty = () => timed(<Txt>同城暖柚</Txt>);
  const load = () => Promise.all(nav.names.map(nav.prepare));
  const show = (name: string, room?: Json) => {
    if (room) void jumpToRoom(RoomInfo.fromJson(room), 'hall');
    else if (name === 'card') showUserModal(args.user);
    else void nav.pushView(<View style={StyleSheet.absoluteFill}>{view(name, args)}</View>);
  };
  const close = () => nav.popUntil('/index');
  Object.assign(globalThis, { lab: { names, open, empty, load, show, close } });
}

/** What the pages ask for, whichever it is. */
async function anything() {
  const woman = { uid: 100021, nick: '苏念', gender: Gender.female };
  const man = { uid: 100023, nick: '陈默', gender: Gender.male };
  const user = UserInfo.fromUserBase(new UserBase(askedUser === woman.nick ? man : woman));
  const { roomList } = await datingAction.doGetList(0, '', '');
  const [moment] = (await dynamicAction.doGetIndexTimeline(0, '', 0, 0, 0, 0)).read(momentsOf) ?? [];
  const group = (await groupAction.doGetGroupInfo(3001)).read((about) => Group.fromJson(about));
  return {
    target_userinfo: user,
    user_info: user,
    user,
    target_id: user.id,
    user_id: user.id,
    newer_userinfo: UserCacheManager.instance.loadUserInfo(user.id, { forceUpdate: true }),
    target_group: group,
    group,
    corner_info: group,
    group_id: 3001,
    dynamic_info: moment,
    room_info: roomList[0],
    type: 1,
    topicCode: '5',
    topicName: '下班路上',
    topic_info: new TopicInfo({ id: 5, name: '下班路上' }),
  };
}

let count = 0;

/** Milliseconds until the page has come in and nine tenths of what it shows in the end are there. */
async function timed(page: ReactNode) {
  const id = `timed${++count}`; // the one before may still be on its way out
  const begin = performance.now();
  const opened = nav.pushView(
    <View nativeID={id} style={StyleSheet.absoluteFill}>
      {page}
    </View>,
  );
  const growth: { time: number; shown: number }[] = [{ time: 0, shown: 0 }];
  for (let last = begin; performance.now() - last < (growth.length > 1 ? STILL : LONGEST); ) {
    await new Promise(requestAnimationFrame);
    const [time, shown] = [performance.now(), seenOf(document.getElementById(id))];
    if (shown <= (growth.at(-1)?.shown ?? 0)) continue;
    growth.push({ time: time - begin, shown });
    last = time;
  }
  const most = growth.at(-1)?.shown ?? 0;
  nav.popUntil('/index');
  await opened;
  await new Promise((done) => setTimeout(done, GONE));
  return growth.find(({ shown }) => shown >= most * 0.9)?.time ?? Number.NaN;
}

/** How much there is to see once the page stands: words, and what holds them or a picture. */
const seenOf = (page: Element | null) =>
  page && page.getBoundingClientRect().left < 1
    ? page.querySelectorAll('*').length + (page.textContent?.length ?? 0)
    : 0;
