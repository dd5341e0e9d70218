/*
 * Tests the state behind the gift panel, without its views, in rooms whose gift requests are
 * mocked. Every test enters a room with `enter`, then builds a panel with `open` or calls
 * `room.gifts`, and checks receivers, the chosen gift and page, or the loading of the lists. Time
 * is faked, so a delay passes only when a test advances the clock. Panels made by `open` are
 * collected and ended after the test, before the rooms are left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { giftAction } from '#/api/gift_action';
import { AllGifts } from '#/api/gift_lists';
import { emiter } from '#/base/events';
import { RoomAgent } from '#/features/room/room_agent';
import type { RoomController } from '#/features/room/room_controller';
import { enteredRoom, stream, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { GiftModel } from '#/model/gift';
import { GiftWallOpenType as Open, RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { GiftWrapState } from './gift_wrap_state';

/**
 * ME is logged on. HOST owns the room unless a test names another creator.
 */
const [ME, HOST, WOMAN, MAN] = [7, 1, 8, 9];
const panels: GiftWrapState[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  testServices();
  // What the server offers by default. A test that needs other gifts calls `serve` again.
  serve(makeGifts(20));
  vi.spyOn(giftAction, 'getGiftNobleListV2').mockResolvedValue([]);
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue([]);
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, session: 's' });
});
afterEach(async () => {
  // `splice(0)` empties the shared list while it hands out the panels, so the next test doesn't
  // end them a second time.
  for (const panel of panels.splice(0)) panel.end();
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

/**
 * Ids start at 1, so the gift with the id 18 is at index 17.
 */
const makeGifts = (count: number) =>
  Array.from({ length: count }, (_, i) => new GiftModel({ id: i + 1, name: `礼物${i + 1}` }));
/**
 * Returns the spy, so that a test can read what was asked: first `birthGift`, then the number of
 * the room's gifts.
 */
const serve = (data: GiftModel[]) =>
  vi.spyOn(giftAction, 'getGiftListV2').mockImplementation(async () => new AllGifts({ data }));

/**
 * Enters a room and puts `seated` on the mic. The host gets place 0, anybody else a place by
 * position in the list: `[HOST, WOMAN]` gives 0 and 2, `[WOMAN]` alone gives 1.
 */
async function enter(seated: number[], about: Partial<RoomInfo> = {}) {
  const creator = new UserInfo({ id: HOST, nick: '晓月' });
  const streams = seated.map((id, i) => stream(id, id === HOST ? 0 : i + 1));
  const room = await enteredRoom({ creator, ...about }, streams);
  await room.stage.startPlayAllOnLiveUserStreams(room.getInitOnLiveUsers());
  // Lets the loading that starts on entering finish, so that tests begin with known gifts.
  await vi.advanceTimersByTimeAsync(1000);
  return room;
}

/**
 * Builds the panel's state straight from a payload, which `about` can override. A `selectGiftId`
 * of -1 asks for no gift, as only ids above 0 count.
 */
function open(room: RoomController, giftWallOpenType: Open, about = {}) {
  const payload = { giftWallOpenType, sendGiftType: Tab.normal, selectGiftId: -1, ...about };
  const panel = new GiftWrapState(room, payload, () => {}).begin();
  panels.push(panel);
  return panel;
}

const ids = (users: readonly { id: number }[]) => users.map(({ id }) => id);

// ME and MAN each get gifts in a row where they aren't among the candidates: a fixed receiver need
// not be on the mic.
test.each([
  // On the mic, how it opens, and for whom; then who can be chosen, who gets gifts at first, and whether it is just one.
  ['all on the mic', [HOST, WOMAN], Open.sendToDefaultUser, undefined, {}, [HOST, WOMAN], [HOST], false],
  ['a host who is away is seen, too', [WOMAN], Open.sendToDefaultUser, undefined, {}, [HOST, WOMAN], [HOST], false],
  ['nobody on the mic', [], Open.sendToDefaultUser, undefined, {}, [], [HOST], true],
  ['the user chooses', [WOMAN], Open.sendToDefaultUser, undefined, { roomType: 'ANGEL' }, [WOMAN], [], false],
  [
    'a host chooses',
    [WOMAN],
    Open.sendToDefaultUser,
    undefined,
    { creator: new UserInfo({ id: ME }) },
    [WOMAN],
    [],
    false,
  ],
  [
    'a host chooses, also where a web page asks for one receiver',
    [WOMAN],
    Open.sendToTargetUser,
    undefined,
    { creator: new UserInfo({ id: ME }) },
    [WOMAN],
    [],
    false,
  ],
  ['the user, for a song', [HOST, WOMAN], Open.sendToTargetUser, ME, {}, [HOST, WOMAN], [ME], true],
  ['one of them', [HOST, WOMAN], Open.sendToTargetUser, MAN, {}, [HOST, WOMAN], [MAN], true],
  ['the host', [HOST, WOMAN], Open.sendToHost, undefined, {}, [HOST, WOMAN], [HOST], true],
])('who gets the gifts: %s', async (_what, seated, type, target, about, seen, first, isOne) => {
  const room = await enter(seated, about);
  // Without a target the field stays undefined, as when the panel is opened for nobody in
  // particular.
  const { receivers } = open(room, type, { openWithTargetUser: target && new UserInfo({ id: target }) });
  expect(ids(receivers.candidates.map(({ user }) => user))).toEqual(seen);
  expect(ids(receivers.sendToUsers)).toEqual(first);
  // `target` is set where the panel shows a single receiver instead of a row to mark.
  expect(!!receivers.target).toBe(isOne);
});

test('in an auction its host and auctioneer come first, and the host stands in for the owner', async () => {
  const [FAN, STAR, LEADER] = [11, 12, 13];
  const room = await enter([WOMAN, FAN, STAR, LEADER], { roomType: 'ROOMPLAY' });
  const { guestController: guests, infoController: wish } = room.auction ?? {};
  // Narrows the types, and stops the test with a clear message if the room has no auction.
  if (!guests || !wish) throw new Error('no auction');
  [guests.host, wish.auctioneer] = [new UserInfo({ id: LEADER }), new UserInfo({ id: STAR })];
  const { receivers } = open(room, Open.sendToDefaultUser);
  const seen = receivers.candidates.map((one) => `${one.user.id} ${receivers.labelOf(one)}`);
  // The places are 1 to 4 in the order of `enter`. LEADER from place 4 and STAR from place 3 come
  // before FAN at 2, but after WOMAN at place 1.
  expect(seen).toEqual([`${WOMAN} `, `${LEADER} 主持`, `${STAR} 许愿`, `${FAN} `]);
  expect(ids(receivers.sendToUsers)).toEqual([LEADER]);
});

test('labels follow profiles that arrive late', async () => {
  const room = await enter([HOST, WOMAN]);
  const { receivers } = open(room, Open.sendToDefaultUser);
  // The profile comes after the panel was opened, so a label worked out once at opening would fail
  // here.
  room.presence.handleUserInfoUpdate(new UserInfo({ id: WOMAN, gender: Gender.female }));
  // The second argument of `map` becomes `this` inside `labelOf`, which would be lost when the
  // method is passed on its own.
  expect(receivers.candidates.map(receivers.labelOf, receivers)).toEqual(['月老', '女嘉宾']);
});

test('with another receiver a series of gifts ends; without anybody else a toast says so', async () => {
  const panel = open(await enter([HOST, WOMAN]), Open.sendToHost);
  const { receivers, sending } = panel;
  const ended = vi.spyOn(sending, 'endCombo');
  receivers.openChange();
  const [other] = receivers.others;
  // The check is for the types. If there were nobody else, HOST would stay the receiver and the
  // next line would fail.
  if (other) receivers.change(other);
  expect(ids(receivers.sendToUsers)).toEqual([WOMAN]);
  expect(ended).toHaveBeenCalledOnce();

  // With only the host on the mic there is nobody to change to, so the menu must stay closed.
  const alone = open(await enter([HOST]), Open.sendToHost).receivers;
  alone.openChange();
  expect(alone.isChanging).toBe(false);
  expect(showToastWidget).toHaveBeenCalledWith('暂无其他麦上用户可更换');
});

test('a gift stays chosen when the list comes anew, on the page where it is then', async () => {
  const room = await enter([HOST]);
  const panel = open(room, Open.sendToHost, { selectGiftId: 18 });
  // Index 17 is on page 2 and, below, index 7 is on page 0; with 8 gifts a page both hold.
  expect([panel.gift?.id, panel.page]).toEqual([18, 2]);
  // Leaves the ids 11 to 20, so the gift 18 moves from index 17 to 7.
  serve(makeGifts(20).slice(10));
  emiter.emit('refresh_gift_wall');
  await vi.advanceTimersByTimeAsync(100);
  expect([panel.gift?.id, panel.page]).toEqual([18, 0]);
  // `selectGiftId` counts only with `sendToHost`. Opened in another way, the panel takes the first
  // gift, now 11.
  expect(open(room, Open.sendToDefaultUser, { selectGiftId: 18 }).gift?.id).toBe(11);
});

test('"selectTreasureBox" turns to the lucky gift', async () => {
  const list = makeGifts(20);
  // Index 11 is the gift 12, on page 1. The panel starts on another tab to show that the event
  // changes the tab as well.
  Object.assign(list[11] ?? {}, { luckyGift: 1 });
  serve(list);
  const panel = open(await enter([HOST]), Open.sendToHost, { sendGiftType: Tab.vip });
  emiter.emit('selectTreasureBox');
  expect([panel.tab, panel.gift?.id, panel.page]).toEqual([Tab.normal, 12, 1]);
});

test.each([
  [{ roomType: 'LIVE' }, 1],
  [{ roomType: 'SEVENFRIEND' }, 7],
  [{ roomType: 'ROOMCHAT', gameType: 'ktv' }, 14],
  [{ roomType: 'ROOMCHAT', gameType: 'chat' }, 15],
  [{ roomType: 'ROOMCHAT' }, undefined],
])('the gifts of a room %o', async (about, type) => {
  const asked = serve(makeGifts(3));
  await enter([HOST], about);
  // In the last row the kind of the room isn't settled: `loadOffer` returns before it asks, so
  // there is no call and `?.` gives undefined.
  expect(asked.mock.calls[0]?.[1]).toBe(type);
});

test('gifts are loaded for the scene of the room', async () => {
  const room = await enter([HOST]);
  const load = serve(makeGifts(3));
  room.record.handleRoomInfoChanged({ roomScene: 1 });
  // Nothing is awaited, because the request goes out before the call returns.
  void room.gifts.wall.loadGiftListData();
  expect(load.mock.lastCall).toEqual([1, 1]);
});

test('gifts that are known stay where they can’t be read anew', async () => {
  const { wall } = (await enter([HOST])).gifts;
  // Undefined stands for a failed request. `loadOffer` turns only 'loading' into 'failed', so a
  // list that was loaded keeps its phase.
  vi.spyOn(giftAction, 'getGiftListV2').mockResolvedValue(undefined);
  await wall.loadGiftListData();
  expect([wall.phase, wall.giftList.length]).toEqual(['loaded', 20]);
});

test('gifts that failed to load are loaded again when the panel opens', async () => {
  vi.spyOn(giftAction, 'getGiftNobleListV2').mockResolvedValue(undefined);
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue(undefined);
  const { gifts } = await enter([HOST]);
  const { wall } = gifts;
  const phases = () => [Tab.normal, Tab.vip, Tab.noble, Tab.bag].map((tab) => wall.phaseOf(tab));
  // The tab for members shares the phase of the normal one, as both lists come with one answer.
  // Nobles and the backpack have their own.
  expect(phases()).toEqual(['loaded', 'loaded', 'failed', 'failed']);
  vi.spyOn(giftAction, 'getGiftNobleListV2').mockResolvedValue([]);
  vi.spyOn(giftAction, 'getPackList').mockResolvedValue([]);
  gifts.openGiftWall();
  // Read before any answer: failed lists are back to 'loading' at once, while loaded ones keep
  // their phase during the new request.
  expect(phases()).toEqual(['loaded', 'loaded', 'loading', 'loading']);
  await vi.advanceTimersByTimeAsync(100);
  expect(phases()).toEqual(['loaded', 'loaded', 'loaded', 'loaded']);
});

test('a link opens the panel after its delay, unless the user opened it before', async () => {
  const room = await enter([HOST]);
  const { gifts: wall } = room;
  // 9 is no tab, so this opening is dropped.
  wall.autoOpenGiftWrap(9, 100);
  await vi.advanceTimersByTimeAsync(200);
  expect(wall.isOpen).toBe(false);
  wall.autoOpenGiftWrap(Tab.vip, 5000);
  // The user can't be the receiver without `canSendMySelf`. The refused call leaves the planned
  // opening in place.
  wall.handleOpenGiftWallToSendGiftToUser(new UserInfo({ id: ME }));
  expect(wall.isOpen).toBe(false);
  // This opening cancels the planned one. The 6000 ms below outlast its delay of 5000, so a timer
  // still running would open the panel again.
  wall.handleOpenGiftWallToSendGiftToUser(new UserInfo({ id: HOST }));
  expect(wall.isOpen).toBe(true);
  expect(wall.hiddenGiftWallByTree()).toBe(true);
  await vi.advanceTimersByTimeAsync(6000);
  expect(wall.isOpen).toBe(false);
  // A gift id above 0 makes the link open with `sendToHost`, without which the panel would ignore
  // the id.
  wall.autoOpenGiftWrap(Tab.normal, 100, 18);
  await vi.advanceTimersByTimeAsync(200);
  const payload = wall.giftWallOpenPayload;
  expect(payload && open(room, payload.giftWallOpenType, payload).gift?.id).toBe(18);
});
