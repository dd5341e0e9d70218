import { vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { type Controller, registry, wakeUp } from '#/base/controller';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { nav, openApp, type Route } from '#/base/navigation';
import * as confirms from '#/components/dialog/confirm_dialog';
import * as invites from '#/components/invite_wrap';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { QvVoiceMessage } from '#/control/message/contents';
import { UnlockWay } from '#/control/message/reply_cache';
import { sendRequestToJoinRoomPrivateCtrlMsg } from '#/control/message/sending';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { CompanyCall } from '#/features/calls/call';
import * as conditions from '#/features/calls/call_conditions';
import { CallUtil } from '#/features/calls/call_util';
import { type ChatAbout, ChatController } from '#/features/chat/chat_controller';
import * as limits from '#/features/chat/limited_media';
import { CornerManager } from '#/features/clubs/club_manager';
import { MessageController } from '#/features/conversations/message_controller';
import { paidGreetings } from '#/features/greetings/paid/use_paid_greetings';
import * as cards from '#/features/invitation/ask_with_card';
import type { ChatRoomController } from '#/features/karaoke/karaoke_feature';
import { setZegoUser } from '#/features/login/streaming_sdk';
import { isAnonymous, MatchController } from '#/features/match/match_controller';
import * as matched from '#/features/match/match_success';
import { PrivateRoom } from '#/features/private_room/private_room';
import { CameraPreview } from '#/features/room/camera_preview';
import { type RoomPageProps, RoomPageState } from '#/features/room/frame/room_page_state';
import { RoomAgent } from '#/features/room/room_agent';
import { SevenSeatsState } from '#/features/room/seven_seats/seven_seats';
import { logout } from '#/features/start/logout';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { WexlinkManager } from '#/features/wechat/wexlink_manager';
import { Dadavav } from '#/model/dadavav';
import { Group } from '#/model/group';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { CornerUser } from '#/model/user_base';
import { PlayRoomState } from '#/page/auction/auction_room';
import { CompanyRoomState } from '#/page/calls/call_room_state';
import { startHome } from '#/page/home/start_home';
import { ChatRoomState } from '#/page/karaoke/karaoke_room_state';
import { ChatRoomFormState } from '#/page/karaoke/opening/room_form_state';
import type { Topic } from '#/page/karaoke/opening/topics';
import { LiveRoomState } from '#/page/live_room/live_room_state';
import { RoomFormState } from '#/page/open_room/room_form_state';
import { kinds } from '#/page/open_room/room_kinds';
import { PrivateRoomState } from '#/page/private_room/private_room_state';
import { connectivity } from '#/platform/device/connectivity';
import { permissions } from '#/platform/device/permissions';
import { ImageMessage, TextMessage } from '#/platform/im/contents';
import { imClient } from '#/platform/im/im_client';
import { type ConversationType, SentStatus } from '#/platform/im/types';
import * as pictures from '#/platform/media/pictures';
import { kept as blobs } from '#/platform/storage/blobs.node';
import { openDatabase } from '#/platform/storage/database';
import { files } from '#/platform/storage/files';
import { texts } from '#/platform/storage/key_value.node';
import { files as databases } from '#/platform/storage/sqlite.node';
import { streamEngine } from '#/platform/stream/engine';
import * as streams from '#/platform/stream/media';
import type { MediaPlayer } from '#/platform/stream/media_player';
import * as vendors from '#/platform/vendor/ask_vendor';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { routes } from '#/routes';
import { getDraft } from '#/utils/prefs/chat';
import { setLastLogonUser } from '#/utils/prefs/logon_user';
import * as toasts from '#/utils/toast/toast_util';
import '#/features/start/connections';
import '#/platform/channels/network';
import '#/platform/channels/quiet';
import '#/platform/channels/screen_guard';
import '#/platform/conn/long_connection';
import { withoutCamera } from '../test_devices';
import type { TestNetwork } from '../test_network';
import type { Club } from '../world/clubs';
import type { Person } from '../world/person';
import type { Room } from '../world/rooms';
import { sleep, wake } from './clock';
import { ANSWERS, DEEDS, type Sight, written } from './deeds';
import { forgetMoments, ofMoments } from './moments';

/** The whole app of one person, but for what is drawn. `ownModules` in vite.shared.mts gives each his own modules. */

/** What pages do. Others do nothing here. */
const PAGES: Record<string, (route: Route) => Controller> = {
  '/open_room'(route) {
    // Weighted by repetition: of eight entries three are `live` and two `wishes`, so they come up
    // in 3/8 and 1/4 of the cases, the others in 1/8 each.
    const { live, songs, angels, wishes, voice } = kinds;
    const any = [live, live, live, songs, angels, wishes, wishes, voice][Math.floor(Math.random() * 8)] ?? live;
    // What `follow` was told comes first, then the environment, then chance. A name that `kinds`
    // doesn't have gives undefined and falls through to the next.
    const kind = kinds[wanted ?? (process.env.KIND as OwnKind)] ?? any;
    void DorvZTConfigManager.instance.refresh('live_room_status'); // some kinds are offered only then
    // LIVE and PRIVATE types begin with the form for three, the rest with that for seven, so that
    // the form matches the kind chosen below.
    const page = new RoomFormState(
      /^(LIVE|PRIVATE)/.test(kind.type) ? 'THREE' : 'SEVEN',
      new CameraPreview(route, false),
    );
    page.setTitle('晚上好');
    page.choose(kind);
    page.after(2000, () => void page.start()); // by then it knows what is offered
    return page;
  },
  '/open_chat_room'(route) {
    const page = new ChatRoomFormState(route, {
      openRoomType: 'KTV',
      topic: { id: 1, topic: '聊聊' } as Topic,
      notifyFans: false,
    });
    // The page starts by itself, since nobody is there to press the button.
    page.after(1000, () => void page.create());
    return page;
  },
  '/chat_room': (route) => new ChatRoomState(propsOf(route), route),
  '/seven_kingdom_room': (route) => new SevenSeatsState(propsOf(route), route),
  '/angel_room': (route) => new SevenSeatsState(propsOf(route), route),
  '/voice_room': (route) => new RoomPageState(propsOf<RoomPageProps>(route), route),
  '/play_room': (route) => new PlayRoomState(propsOf(route), route),
  '/live_room': (route) => new LiveRoomState(propsOf(route), route),
  '/private_room': (route) => new PrivateRoomState({ ...propsOf(route), skipJoinMorvaRoom: true }, route),
  '/company_room': (route) => new CompanyRoomState({ ...propsOf(route), skipJoinMorvaRoom: true }, route),
};
/**
 * Routes carry names like `room_id`, the page states want `roomId`: the letter after an underscore
 * is raised and the underscore dropped. Missing args give an empty object.
 */
const propsOf = <Props>({ args }: Route) =>
  Object.fromEntries(
    Object.entries(args ?? {}).map(([key, value]) => [key.replace(/_(.)/g, (_, c) => c.toUpperCase()), value]),
  ) as Props;

export type OwnKind = keyof typeof kinds;
/** The next room that he opens. Without one, any. */
let wanted: OwnKind | undefined;

/**
 * The controllers begun by `followPages`, by the route to which they belong.
 */
const open = new Map<Route, Controller>();
/**
 * By the route of the dialog, so that `answer` finds the question belonging to what is on top.
 */
const questions = new Map<Route, confirms.ConfirmDialogProps>();
/**
 * One at a time: a newer card takes the place of an older one.
 */
let invitation: { accept(): void; refuse(): void } | undefined;
/**
 * Set by `switchOn`; nothing here may be reported before that.
 */
let note: (what: string) => void;
/**
 * The set itself is kept, not a copy, because `shown` reads it later to see which devices are
 * open.
 */
let devices: ReadonlySet<string>;

/**
 * Brings `open` in line with the navigation stack: first ends what has left it, then begins what
 * is new. Running it again without a change does nothing to pages that are open, so it may be
 * called too often.
 */
function followPages() {
  for (const [route, page] of open)
    if (!nav.stack.includes(route)) {
      // Taken out before it ends, so that the page is no longer listed as open whatever its ending
      // sets off.
      open.delete(route);
      page.end();
    }
  for (const route of nav.stack) {
    // Routes without an entry in `PAGES` give undefined and have no controller here.
    const page = !open.has(route) && PAGES[route.name ?? '']?.(route);
    if (page) open.set(route, page.begin());
  }
}

/** `pay`: gives the vendor the money for an order. */
export function switchOn(network: TestNetwork, tell: (what: string) => void, pay: (order: string) => void) {
  note = tell;
  network.beKnownTo(connectivity);
  // With `CUT` set, what the app logs goes into the same notes, at most 250 characters of each.
  if (process.env.CUT)
    for (const level of ['info', 'warning', 'error'] as const)
      vi.spyOn(Logger, level).mockImplementation((words) => note(`LOG ${String(words).slice(0, 250)}`));
  devices = withoutCamera();
  // Peers come from the test network, so two phones are joined by it and not by real media.
  vi.spyOn(streams, 'newPeer').mockImplementation(() => network.connect() as never);
  for (const step of ['hear', 'watchSize'] as const) vi.spyOn(streams, step).mockReturnValue(() => {});
  letSongsPlay();
  // There is no browser to decode pictures, so decoding succeeds at once.
  vi.stubGlobal(
    'Image',
    class Drawn {
      decode = async () => {};
    },
  );
  // Permissions are granted and the conditions for a call are met, so neither holds up a deed.
  vi.spyOn(permissions, 'status').mockResolvedValue('granted');
  vi.spyOn(conditions, 'handleCallConditions').mockResolvedValue(true);
  // Replaces whatever `CallUtil` has, so a function added there is silenced as well.
  for (const sound of Object.keys(CallUtil) as (keyof typeof CallUtil)[])
    vi.spyOn(CallUtil, sound).mockReturnValue(undefined);

  // The routes have their real names but draw nothing, so navigation works as usual while
  // `followPages` does what the pages would.
  openApp(Object.fromEntries(Object.keys(routes).map((page) => [page, { view: () => null }])), '/');
  // Put off to a microtask, so that the stack is settled when it is read. Several changes in one
  // go queue several runs, and the later ones find the work done.
  const soon = () => queueMicrotask(followPages);
  nav.observe({ didPush: soon, didPop: soon, didRemove: soon, didReplace: soon });
  // Toasts that aren't plain strings have no words to note and are passed over.
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((words) => {
    if (typeof words === 'string') note(`reads: ${words}`);
  });
  vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockImplementation(
    ({ title, desc }) => void note(`reads in the phone’s bar: ${title}, ${desc}`),
  );
  const picture = { path: '/cache/a.jpg', width: 4, height: 3, kind: 'picture', duration: 0 } as const;
  // The path has to lead to a file, since what is picked below gets read and sent.
  void files.write(picture.path, 'a picture');
  // With nothing lacking, photos and voice messages aren't held back in a new chat.
  vi.spyOn(limits, 'lackFor').mockReturnValue(UnlockWay.none);
  vi.spyOn(pictures, 'compress').mockResolvedValue(picture);
  vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue([picture]);
  WexlinkManager.registerWexlink();
  // Plays the vendor's app: he leaves this one for a second and pays there. Without a network at
  // the end of that second, nothing is paid and the app gets undefined.
  vi.spyOn(vendors, 'askVendor').mockImplementation(async (_vendor, _page, { order = '' } = {}) => {
    // Sets the app to paused before the wait, so it goes through the same leaving and coming back
    // as with a real vendor.
    lookAway(1);
    await new Promise((paid) => setTimeout(paid, 1000));
    if (!network.isUp) return;
    pay(order);
    return {} as never;
  });
  // Agrees to ask without showing anything. The request isn't awaited, so true means that he
  // asked, not that it went out.
  PrivateRoom.slots.showApplication = async ({ room, jumpSource, sourceParam }) => {
    void sendRequestToJoinRoomPrivateCtrlMsg(room, jumpSource, sourceParam);
    return true;
  };
  // A banner without `accept` asks for nothing and is not kept. `refuse` may be missing, so it is
  // wrapped.
  vi.spyOn(matched, 'showMatchBanner').mockImplementation(({ accept, refuse }) => {
    if (accept) invitation = { accept, refuse: () => refuse?.() };
  });
  // Ends in 'accepted', 'refused' or 'expired', whichever comes first. The timer isn't cleared,
  // but a promise settles once, so its late `close` changes nothing.
  vi.spyOn(cards, 'askWithCard').mockImplementation(
    (_card, accept) =>
      new Promise((close) => {
        // 'accepted' is reported when `accept` has finished, so a slow one may still end as
        // 'expired'.
        const card = { accept: () => void accept().then(() => close('accepted')), refuse: () => close('refused') };
        invitation = card;
        setTimeout(() => {
          // By then another card may have taken this one's place, and that one must stay.
          if (invitation === card) invitation = undefined;
          close('expired');
        }, GLANCE);
      }),
  );
  const { showConfirmDialog: ask } = confirms;
  vi.spyOn(confirms, 'showConfirmDialog').mockImplementation((question, look) => {
    // The real dialog is opened first. Then `nav.current` is its own route, under which the
    // question is kept in the next line.
    const coming = ask(question, look);
    questions.set(nav.current, question);
    if (`${question.title}`.startsWith('你拉黑的')) note(`is asked: ${question.title}`);
    return coming;
  });
  vi.spyOn(invites, 'showInviteWrap').mockImplementation(({ onAccept, onRefuse, onDismiss }) => {
    // Lets `onDismiss` run for the first closing; later ones, by the app or by an answer, pass it
    // over.
    let isOpen = true;
    const close = () => {
      if (isOpen) onDismiss();
      isOpen = false;
      // Leaves a newer invitation alone.
      if (invitation === card) invitation = undefined;
    };
    // Both answers first take the card away and then do their work, so a card that comes up during
    // that work isn't wiped out by this one's closing.
    const closeFirst = (then?: () => void) => () => {
      close();
      then?.();
    };
    const card = { accept: closeFirst(onAccept), refuse: closeFirst(onRefuse) };
    invitation = card;
    // The app gets the same `close`, so it can take the card away before he answers.
    return close;
  });
}

/** So many milliseconds a card waits that invites him to another room. */
const GLANCE = 15_000;

/** In milliseconds. */
const SONG = 25_000;

/**
 * Replaces the media player with a clock: a song is an address that lasts for `SONG` and then ends
 * by itself.
 */
function letSongsPlay() {
  const { publisher } = streamEngine;
  const media = streamEngine.media as MediaPlayer;
  let end: ReturnType<typeof setTimeout>;
  // Clears the timer along with the address. Without that, the end of a stopped song would be
  // reported in the middle of the next one.
  const stop = async () => {
    song = '';
    clearTimeout(end);
  };
  vi.spyOn(media, 'stop').mockImplementation(stop);
  vi.spyOn(media, 'play').mockImplementation(async (address) => {
    // A song that replaces another stops it first, which also takes away its timer.
    await stop();
    song = address;
    note('plays a song');
    // `playerEnd` is what the app hears when a song is over, so the karaoke goes on from here.
    // `song` is emptied first, so listeners find nothing playing.
    end = setTimeout(() => {
      song = '';
      media.emit('playerEnd');
    }, SONG);
  });
  vi.spyOn(media, 'createRenderer').mockResolvedValue(1);
  vi.spyOn(media, 'destroyRenderer').mockResolvedValue(true);
  for (const step of ['setMixed', 'setVolume', 'setAudioTrack'] as const)
    vi.spyOn(media, step).mockReturnValue(undefined as never);
  vi.spyOn(publisher, 'setCaptureVolume').mockReturnValue();
}
/** What this phone plays. */
let song = '';

/**
 * Asks the server who belongs to the session and goes on as the start of the app would. It throws
 * if there is no answer, since nothing after it could work without a user.
 */
export async function login(session: string, rcToken: string) {
  const user = await userAction.doGetCurrentUserInfo(session, 'storms', { guardFlag: 1 });
  if (!user) throw new Error('nobody has logged in');
  // Session and token aren't taken from the answer but added here.
  Dadavav.instance.currentLogonUser = Object.assign(user, { session, rcToken });
  // Saved so that `loadLastLoginCache` finds him after `reopen`.
  await setLastLogonUser(user);
  await goHome();
}
export { logout, ofMoments, sleep, wake, written };

async function goHome() {
  forgetMoments(); // those of another evening
  // The cast holds because both callers have set the user just before.
  const user = Dadavav.instance.currentLogonUser as UserInfo;
  // Awaited, so that the streaming side knows him before he gets to a page from which he could
  // enter a room. The next one isn't awaited.
  await setZegoUser(user);
  void setRcUser(user);
  // Clears the stack, and with it `followPages` ends what was open.
  nav.reset('/index');
  void startHome({ isNewUser: false, greeted: [] });
}

/**
 * In the same order as the entries that `keep` gives, because `reopen` matches them by index.
 */
const storage: readonly Map<string, unknown>[] = [texts, blobs, databases];

/** What outlives the app. */
export async function keep() {
  // Copies, so that what this app still writes doesn't reach them.
  const entries = [[...texts], [...blobs]];
  // The database is closed before its files are copied in the next line, so that they aren't taken
  // while it is in use.
  await (await openDatabase('im.db')).close();
  return [...entries, [...databases]];
}

/** Another app has died, and its user opens this one in its place. */
export async function reopen(kept: Awaited<ReturnType<typeof keep>>) {
  // This app's own database has to be closed before its files are replaced under it.
  await (await openDatabase('im.db')).close();
  for (const [i, stored] of storage.entries()) {
    // Emptied first, or entries of the former user that the new one doesn't have would be left
    // behind.
    stored.clear();
    for (const [name, value] of kept[i] ?? []) stored.set(name, value);
  }
  // Reads the user out of the storage that has just been replaced, so it must come after the loop.
  await Dadavav.instance.loadLastLoginCache();
  await goHome();
}

/** He does something else with his phone. */
export function lookAway(seconds: number) {
  // A second call while he is away is dropped; otherwise the first timer would bring him back too
  // early. As `lookAround` gives nothing meanwhile, `act` and `follow` do nothing either.
  if (isAway()) return;
  note(`looks at something else for ${seconds} s`);
  Dadavav.instance.appLifecycleState = 'paused';
  emiter.emit('app_lifecycle_paused');
  // The state is set before `wakeUp` and the events, so whoever hears them finds the app resumed.
  setTimeout(() => {
    Dadavav.instance.appLifecycleState = 'resumed';
    wakeUp();
    emiter.emit('app_lifecycle_resumed');
    emiter.emit('back_from_elsewhere');
  }, seconds * 1000);
}
const isAway = () => Dadavav.instance.appLifecycleState === 'paused';

/** What people do by themselves. */
const ONLY = new RegExp(process.env.ONLY ?? '');

/** Does one of the things that can be done now. Without a chance he looks what others want of him. */
export function act(chance: number | undefined, ...about: Parameters<typeof lookAround>) {
  // Nothing when nobody is logged in or he is away.
  const sight = lookAround(...about);
  // Without a chance he does nothing in six of ten cases. Otherwise he answers what lies before
  // him, and goes on to `ANSWERS` if `answer` gives false.
  if (!sight || (chance === undefined && (Math.random() < 0.6 || answer()))) return;
  // Asks all entries of one table and keeps those that give a function. `ONLY` narrows `DEEDS` and
  // leaves `ANSWERS` whole.
  const able = Object.entries(chance === undefined ? ANSWERS : DEEDS).flatMap(([name, see]) => {
    const deed = (chance === undefined || ONLY.test(name)) && see(sight);
    return deed ? [{ name, deed }] : [];
  });
  // The chance has to be below 1: 0.5 with seven deeds is 3.5 and gives the fourth. Without a
  // chance it is the first answer that can be given, in the order of the table; with nothing to do
  // it is undefined.
  const one = able[Math.floor((chance ?? 0) * able.length)];
  if (one) perform(one.name, one.deed);
}

/** Does just this, if it can be done now; without a name, whatever others want of him. Without a person he writes in his club. */
export function follow(
  name: string,
  kind: OwnKind | undefined,
  whom: Person | undefined,
  where: Room | undefined,
  clubs: readonly Club[],
): boolean {
  // The last argument settles where he writes, which `act` leaves to chance.
  const sight = lookAround(whom, where, clubs, !whom);
  // Without a name he first says yes to a dialog or an invitation. If a dialog was there this
  // gives false as well, so false means that no deed of the tables was done, not that nothing
  // happened.
  if (!sight || (!name && answer(true))) return false;
  if (name && !nav.current.isPage && !questions.has(nav.current)) nav.current.close(); // an offer that he doesn't look at
  // Kept until the next call, for the form that a deed may open. It is also set when `kind` is
  // undefined, which clears an earlier wish.
  wanted = kind;
  // 'goes home' is left out because in `ANSWERS` it depends on chance, and here the outcome should
  // follow from what is in sight.
  const names = name ? [name] : Object.keys(ANSWERS).filter((one) => one !== 'goes home');
  for (const one of names) {
    // `DEEDS` comes first, so 'goes home' by name means the one without the dice. The first name
    // that can be done ends the search.
    const deed = (DEEDS[one] ?? ANSWERS[one])?.(sight);
    if (!deed) continue;
    perform(one, deed);
    return true;
  }
  return false;
}

function lookAround(
  whom: Person | undefined,
  where: Room | undefined,
  [own, hers]: readonly Club[],
  inClub = Math.random() >= 0.7,
): Sight | undefined {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || isAway()) return;
  // Without a person the id is 0; `follow` then has him write in his club.
  const { id = 0, gender, nick } = whom ?? {};
  const open =
    where && new RoomInfo({ roomId: where.id, liveId: where.liveId, roomType: where.kind, owner: where.owner });
  // The room registered last counts as the one he is in.
  const [room, other] = [RoomAgent.getLatestRegisterRoom(), new UserInfo({ id, gender, nick })];
  // Unless the caller has settled it, three of ten looks are at his club and the rest at the other
  // person. A club stands in no need of `user`, and `keyFor` goes by the group.
  const about: ChatAbout = inClub
    ? { kind: 'club', group: new Group({ gid: own?.gid }) }
    : { kind: isAnonymous(id) ? 'match' : 'full', user: other };
  // The second club, not his own: joining, leaving and managing go by this one, while `about` has
  // the first.
  const club = new Group({ gid: hers?.gid, owner: new CornerUser({ uid: hers?.owner }) });
  return { me, open, other, room, about, club };
}

/**
 * Notes the name before the deed, so the deed's own notes come after it. Nothing waits for the
 * end. The async wrapper turns an error thrown at once into a rejection, so both kinds end as
 * 'fails' in the notes and don't reach the caller.
 */
function perform(name: string, deed: () => unknown) {
  note(name);
  void (async () => {
    const outcome = await deed();
    // Deeds that give 'given' are noted a second time, for example as 'gives a red packet: given'.
    if (typeof outcome === 'string') note(`${name}: ${outcome}`);
  })().catch(({ stack }) => note(`fails: ${stack}`));
}

/** To what lies before him, if anything does. */
function answer(isWilling = false): boolean {
  // Read before he answers, because the answer may change what is on top, and the last line still
  // asks about this one.
  const { current } = nav;
  const question = questions.get(current);
  // In 85 of 100 cases he agrees, when he isn't told to.
  const isYes = isWilling || Math.random() < 0.85;
  // An invitation goes before a question, so with both the question waits for the next time.
  if (invitation) {
    note(`${isYes ? 'accepts' : 'refuses'} the invitation`);
    const { accept, refuse } = invitation;
    // Emptied before he answers, since accepting may bring up the next invitation, which must not
    // be lost.
    invitation = undefined;
    if (isYes) accept();
    else refuse();
  } else if (question) {
    note(`${isYes ? 'yes' : 'no'} to: ${question.title ?? question.content}`);
    // A handler closes the dialog itself and gets the route for it. Without one, the dialog is
    // closed here with his answer.
    const decide = isYes ? question.onConfirm : question.onCancel;
    if (decide) decide(current);
    else current.close(isYes);
  } else if (isWilling) return false;
  else if (!current.isPage && Math.random() < 0.1) current.close();
  // True if a dialog lay on top, and then `act` leaves it at that. An invitation accepted on a
  // plain page gives false, so he may do something else in the same turn.
  return !current.isPage;
}

/** What the app shows, to be compared with what the servers know. */
export function shown(people: readonly number[]) {
  // What follows looks at the first of them; the ids of all are given under `rooms`.
  const rooms = [...RoomAgent.registeredRoomControllerMap.values()];
  // Pairs of seat and user, so that somebody on the wrong seat shows as well; empty seats are left
  // out.
  const seats = rooms[0]?.onLiveUsersController.onLiveItems.flatMap(({ onLiveUser }, seat) =>
    onLiveUser?.publisher ? [[seat, onLiveUser.publisher.id] as const] : [],
  );
  const { chatRoom } = rooms[0] ?? {};
  // Among friends the slots decide, elsewhere the role: whoever isn't in the audience is on the
  // mic. Without a room it is false.
  const isOnMic = chatRoom ? chatRoom.slots.isExpected : !!rooms[0] && rooms[0].role !== 'audience';
  const { auction } = rooms[0] ?? {};
  const me = Dadavav.instance.currentLogonUser;
  const own = rooms[0]?.onLiveUsersController.getSelfOnLiveUser();
  const looksClosed = { enableMic: own?.muted, enableCamera: own?.cameraStatus === 1 && !chatRoom }; // songs have pictures
  // States that may hold for a while but should pass. The names of those that hold are joined into
  // one string, so a check can wait until nothing is left in it and say what is.
  const waits = {
    'open camera or microphone': devices.size > 0 && !isOnMic && nav.current.name !== '/open_room',
    'open device that looks closed': [...devices].some((device) => looksClosed[device as keyof typeof looksClosed]),
    'place on the mic': isOnMic && auction?.isLoaded && !auction.partOf(me?.id),
    call: CompanyCall.current,
    connection: rooms[0]?.recovery.isAway,
    'private room': rooms[0]?.convertPrivateController.request,
  };
  // All undefined without an auction, and then `auction` below is undefined too.
  const { infoController: wish, rankController: rank, vipController: vips } = auction ?? {};
  // Lists whose order means nothing are sorted. Plain `sort` compares as text and puts 10 before
  // 9, so what they are compared with has to be sorted the same way.
  return {
    auction: auction && [
      auction.hasRound ? auction.auctionModel.recordId : '0',
      auction.getAuctionState(),
      ...[wish?.auctioneer, ...(vips?.people ?? [])].map((user) => user?.id ?? 0),
      ...(rank?.bidders ?? []).flatMap((user) => user?.id ?? []),
    ],
    karaoke: chatRoom && karaokeIn(chatRoom),
    blocked: people.filter((id) => UserBlackListCacheManager.instance.isUnwanted(id)),
    clubs: CornerManager.instance.cornerList.map(({ gid }) => gid).sort(),
    matches: registry
      .find(MatchController)
      ?.matchList.map(({ uid }) => uid)
      .sort(),
    paidTalks: [...(paidGreetings()?.chatUserMap.keys() ?? [])].sort(),
    isMember: me?.vipInfo?.svip?.status === 1,
    turns: rooms[0]?.membership.vipAccount?.num,
    devices: [...devices].sort(),
    rooms: rooms.map(({ roomInfo }) => roomInfo.roomId),
    pages: [...open.values()].flatMap((page) => (page instanceof RoomPageState ? page.roomInfo.roomId : [])),
    seats: (!chatRoom && seats) || [], // there it goes by slots
    applicants: rooms[0]?.requestJoinLiveUsersController.requestUsers.map(({ user }) => user.id) ?? [],
    stream: isOnMic,
    songs: rooms[0]?.songRequests?.songStatistics?.song ?? 0,
    diamonds: payAdapter.balance?.diamond.num,
    waits: Object.entries(waits)
      .flatMap(([name, isWaiting]) => (isWaiting ? name : []))
      .join(),
  };
}

/**
 * Singer and song are 0 unless the room is for singing and the video has left its 'normal' state.
 * `isHeard` reads the module's own `song`, what this phone's player plays, not the `song` beside
 * it.
 */
const karaokeIn = ({ isKtv, video, slots, hostList }: ChatRoomController) => ({
  isKtv,
  sings: isKtv && video.videoPlayState !== 'normal' ? video.currentPlaySong?.singUid : 0,
  song: isKtv && video.videoPlayState !== 'normal' ? video.currentPlaySong?.id : 0,
  waiting: isKtv ? video.readyToSingCount : 0,
  slots: slots.slotUsers.map(({ id }) => id),
  managers: hostList.map(({ id }) => id),
  isHeard: !!song,
});

/**
 * Kinds of content that count as something said; whatever else stands in a conversation is left
 * out of the words.
 */
const SAID = [TextMessage, ImageMessage, QvVoiceMessage];

/** What he reads in a conversation, the newest first, and what of it is his own. By its type and target, as "1_200000". */
export async function talk(key: string) {
  // Undoes `keyFor` in deeds.ts: "1_200000" gives type "1" and target "200000".
  const [type, target = ''] = key.split('_');
  const rows = await imClient.getHistory(Number(type) as ConversationType, target, -1, 200);
  // Takes the digest and not the content, so photos and voice messages appear as short words, to
  // be compared with what deeds.ts has noted for them.
  const wordsIn = (some: typeof rows) =>
    some.flatMap(({ content }) =>
      SAID.some((kind) => content instanceof kind) ? (content?.conversationDigest() ?? []) : [],
    );
  const own = rows.filter(({ messageDirection }) => messageDirection === 1);
  // Relies on the order of the statuses: whatever stands below `Sent` hasn't gone out.
  const unsaid = own.filter(({ sentStatus }) => sentStatus < SentStatus.Sent);
  const chat = registry.find(ChatController, key);
  // An open chat has the latest text in its field; for a closed one the saved draft is read. It
  // heads `own`, because words that came back into the field are still his.
  const draft = chat?.composer.text ?? getDraft(key);
  // `read` leaves out what is unsent by comparing the rows themselves, which works because `own`
  // and `unsaid` are filtered from the same `rows`.
  return {
    read: wordsIn(rows.filter((row) => !unsaid.includes(row))),
    unsaid: wordsIn(unsaid),
    own: [draft, ...wordsIn(own)],
    isOpen: !!chat,
    /** In the list of conversations. */
    news: registry.find(MessageController)?.rowOf(Number(target))?.item.unreadMessageCount ?? 0,
    /** Of his own, those that he takes for unread. */
    unread: own.filter(({ sentStatus }) => sentStatus === SentStatus.Sent).length,
  };
}
