import { vi } from 'vitest';
import { userAction } from '#/api/user_action';
import type { Controller } from '#/base/controller';
import { nav, openApp, type Route } from '#/base/navigation';
import * as confirms from '#/components/dialog/confirm_dialog';
import * as invites from '#/components/invite_wrap';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { CompanyCall } from '#/features/calls/call';
import * as conditions from '#/features/calls/call_conditions';
import { CallUtil } from '#/features/calls/call_util';
import { setZegoUser } from '#/features/login/streaming_sdk';
import { CameraPreview } from '#/features/room/camera_preview';
import { RoomPageState } from '#/features/room/frame/room_page_state';
import { RoomAgent } from '#/features/room/room_agent';
import { SevenSeatsState } from '#/features/room/seven_seats/seven_seats';
import { logout } from '#/features/start/logout';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { CompanyRoomState } from '#/page/calls/call_room_state';
import { startHome } from '#/page/home/start_home';
import { LiveRoomState } from '#/page/live_room/live_room_state';
import { RoomFormState } from '#/page/open_room/room_form_state';
import { kinds } from '#/page/open_room/room_kinds';
import { PrivateRoomState } from '#/page/private_room/private_room_state';
import { connectivity } from '#/platform/device/connectivity';
import { permissions } from '#/platform/device/permissions';
import { routes } from '#/routes';
import * as toasts from '#/utils/toast/toast_util';
import '#/features/start/connections';
import '#/platform/channels/network';
import '#/platform/channels/screen_guard';
import '#/platform/conn/long_connection';
import { withoutDevices } from '../test_devices';
import type { TestNetwork } from '../test_network';
import type { Person } from '../world/person';
import type { Room } from '../world/rooms';
import { ANSWERS, DEEDS, type Sight } from './deeds';

/** The whole app of one person, but for what is drawn. `ownModules` in vite.shared.mts gives each his own modules. */

/** What pages do. Others do nothing here. */
const PAGES: Record<string, (route: Route) => Controller> = {
  '/open_room'(route) {
    const [form, kind] = Math.random() < 0.6 ? (['THREE', kinds.live] as const) : (['SEVEN', kinds.songs] as const);
    const page = new RoomFormState(form, new CameraPreview(route, false));
    page.choose(kind);
    page.after(2000, () => void page.start()); // by then it knows what is offered
    return page;
  },
  '/seven_kingdom_room': (route) => new SevenSeatsState(propsOf(route), route),
  '/live_room': (route) => new LiveRoomState(propsOf(route), route),
  '/private_room': (route) => new PrivateRoomState({ ...propsOf(route), skipJoinMorvaRoom: true }, route),
  '/company_room': (route) => new CompanyRoomState({ ...propsOf(route), skipJoinMorvaRoom: true }, route),
};
const propsOf = <Props>({ args }: Route) =>
  Object.fromEntries(
    Object.entries(args ?? {}).map(([key, value]) => [key.replace(/_(.)/g, (_, c) => c.toUpperCase()), value]),
  ) as Props;

const open = new Map<Route, Controller>();
const questions = new Map<Route, confirms.ConfirmDialogProps>();
let invitation: { accept(): void; refuse(): void } | undefined;
let note: (what: string) => void;

function followPages() {
  for (const [route, page] of open)
    if (!nav.stack.includes(route)) {
      open.delete(route);
      page.end();
    }
  for (const route of nav.stack) {
    const page = !open.has(route) && PAGES[route.name ?? '']?.(route);
    if (page) open.set(route, page.begin());
  }
}

export function switchOn(network: TestNetwork, tell: (what: string) => void) {
  note = tell;
  network.beKnownTo(connectivity);
  withoutDevices();
  vi.spyOn(permissions, 'status').mockResolvedValue('granted');
  vi.spyOn(conditions, 'handleCallConditions').mockResolvedValue(true);
  for (const sound of Object.keys(CallUtil) as (keyof typeof CallUtil)[])
    vi.spyOn(CallUtil, sound).mockReturnValue(undefined);

  openApp(Object.fromEntries(Object.keys(routes).map((page) => [page, { view: () => null }])), '/');
  const soon = () => queueMicrotask(followPages);
  nav.observe({ didPush: soon, didPop: soon, didRemove: soon, didReplace: soon });
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => {
    if (typeof words === 'string') note(`reads: ${words}`);
  });
  const { showConfirmDialog: ask } = confirms;
  vi.spyOn(confirms, 'showConfirmDialog').mockImplementation((question, look) => {
    const coming = ask(question, look);
    questions.set(nav.current, question);
    return coming;
  });
  vi.spyOn(invites, 'showInviteWrap').mockImplementation(({ onAccept, onRefuse, onDismiss }) => {
    const close = () => {
      if (invitation === card) onDismiss();
      invitation = undefined;
    };
    const closeFirst = (then?: () => void) => () => {
      close();
      then?.();
    };
    const card = { accept: closeFirst(onAccept), refuse: closeFirst(onRefuse) };
    invitation = card;
    return close;
  });
}

export async function login(session: string, rcToken: string) {
  const user = await userAction.doGetCurrentUserInfo(session, 'storms', { guardFlag: 1 });
  if (!user) throw new Error('nobody has logged in');
  Dadavav.instance.currentLogonUser = Object.assign(user, { session, rcToken });
  await setZegoUser(user);
  void setRcUser(user);
  nav.reset('/index');
  void startHome({ isNewUser: false, greeted: [] });
}
export { logout };

/** Does one of the things that can be done now. Without a chance he looks what others want of him. */
export function act(chance: number | undefined, whom: Person, where?: Room) {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || (chance === undefined && (Math.random() < 0.6 || answer()))) return;
  const { id, gender, nick } = whom;
  const open =
    where && new RoomInfo({ roomId: where.id, liveId: where.liveId, roomType: where.kind, owner: where.owner });
  const sight: Sight = { me, open, other: new UserInfo({ id, gender, nick }), room: RoomAgent.getLatestRegisterRoom() };
  const able = Object.entries(chance === undefined ? ANSWERS : DEEDS).flatMap(([name, see]) => {
    const deed = see(sight);
    return deed ? [{ name, deed }] : [];
  });
  const one = able[Math.floor((chance ?? 0) * able.length)];
  if (!one) return;
  note(one.name);
  void (async () => {
    const outcome = await one.deed();
    if (typeof outcome === 'string') note(`${one.name}: ${outcome}`);
  })().catch(({ stack }) => note(`fails: ${stack}`));
}

/** To what lies before him, if anything does. */
function answer(): boolean {
  const { current } = nav;
  const question = questions.get(current);
  const isYes = Math.random() < 0.85;
  if (invitation) {
    note(`${isYes ? 'accepts' : 'refuses'} the invitation`);
    if (isYes) invitation.accept();
    else invitation.refuse();
  } else if (question) {
    note(`${isYes ? 'yes' : 'no'} to: ${question.title ?? question.content}`);
    const decide = isYes ? question.onConfirm : question.onCancel;
    if (decide) decide(current);
    else current.close(isYes);
  } else if (!current.isPage && Math.random() < 0.1) current.close();
  return !current.isPage;
}

/** What the app shows, to be compared with what the servers know. */
export function shown() {
  const rooms = [...RoomAgent.registeredRoomControllerMap.values()];
  const seats = rooms[0]?.onLiveUsersController.onLiveItems.flatMap(({ onLiveUser }, seat) =>
    onLiveUser?.publisher ? [[seat, onLiveUser.publisher.id] as const] : [],
  );
  const waits = {
    call: CompanyCall.current,
    connection: rooms[0]?.recovery.isAway,
    'private room': rooms[0]?.convertPrivateController.request,
  };
  return {
    rooms: rooms.map(({ roomInfo }) => roomInfo.roomId),
    pages: [...open.values()].flatMap((page) => (page instanceof RoomPageState ? page.roomInfo.roomId : [])),
    seats: seats ?? [],
    applicants: rooms[0]?.requestJoinLiveUsersController.requestUsers.map(({ user }) => user.id) ?? [],
    stream: !!rooms[0] && rooms[0].role !== 'audience',
    songs: rooms[0]?.songRequests?.songStatistics?.song ?? 0,
    diamonds: payAdapter.balance?.diamond.num,
    waits: Object.entries(waits)
      .flatMap(([name, isWaiting]) => (isWaiting ? name : []))
      .join(),
  };
}
