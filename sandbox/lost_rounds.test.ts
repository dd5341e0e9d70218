/*
 * Plays out paid minutes, auction rounds and songs, partly through the app and partly by events
 * that the world causes while the app looks on. `auction` and `songHall` open a room of the other
 * user's in the needed state, enter it and return `shown`, a view of what the app displays.
 * Stories about meanwhile-events change the world in `act` and compare that view; the others also
 * read balances, seats or roles. In the stories that only let time pass, `act` succeeds by itself,
 * and the outcome alone tells whether things went right.
 */
import { vi } from 'vitest';
import * as dialogs from '#/components/dialog/confirm_dialog';
import * as conn from '#/control/sdk/conn_sdk';
import { bidding } from '#/features/auction/bid';
import { payForSong } from '#/features/song_requests/pay_for_song';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { LiveRoomSongModel } from '#/model/song_request';
import { UserInfo } from '#/model/user';
import { PaidMinutes } from '#/page/private_room/paid_minutes';
import { world } from './test_services';
import { appear, enter, networks, type Stories, tellEach, wait } from './test_stories';
import { auctionOf, clearWish, giftsOf, offer, seatInAuction, tellAuction } from './world/auctions';
import type { Gift } from './world/gifts';
import { payForMic } from './world/mic';
import type { Person } from './world/person';
import { streamOf } from './world/rooms';
import { endSong, requestSong, sing, songHallOf, turnSongs } from './world/song_requests';

// What lasts for a while in a room: paid minutes, rounds of an auction, songs.

const diamonds = ({ id }: Person) => [world.money.of(id, 'diamond').num, payAdapter.balance?.diamond.num];
const earned = ({ id }: Person) => world.money.of(id, 'coin').num;

/** An auction of the other user's, who has offered a wish. */
async function auction(me: Person, other: Person) {
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(world.life, 'isUser').mockReturnValue(true); // no sample person offers the next wish
  // The callback prepares the opened room: the other takes the auctioneer's seat, then offers a
  // wish.
  const { place, room } = await enter(me, other, 'ROOMPLAY', (opened) => {
    seatInAuction(world, opened, other.id, 'auctioneer');
    offer(world, opened, { goods: 'guard', expire: 86_400, gift: giftsOf('guard')[0] as Gift });
  });
  // Reads only the app's side, so that an auction which moved on without the app shows up here.
  // The last item tells whether the user leads the bidders.
  const shown = () => {
    const { infoController: info, rankController: rank } = room.auction ?? {};
    return [room.auction?.getAuctionState(), room.auction?.hasRound, info?.goods, rank?.bidders[0]?.id === me.id];
  };
  return { place, room, shown };
}

/** A room of the other user's with song requests. */
async function songHall(me: Person, other: Person) {
  // Has to come before the room is entered, or the app would subscribe through the real
  // connection.
  vi.spyOn(conn, 'subscribeZTMessage').mockImplementation(hearScene);
  const { place, room } = await enter(me, other, 'SEVENFRIEND', (opened) => {
    turnSongs(world, opened, other.id, true);
    for (const song of ['一', '二', '三']) requestSong(world, opened, other.id, other.id, song);
  });
  await wait(2);
  const { waiting } = songHallOf(place);
  const shown = () => {
    const { records, guestSingerStatusList: singers } = room.songRequests ?? {};
    return [records?.count, records?.singing?.song, singers?.map(({ state }) => state)];
  };
  // `waiting` is copied, so the story keeps its songs in their first order even if the world's
  // list changes as they are sung.
  return { place, room, shown, songs: [...waiting] };
}

/** The app has one long connection, which would outlast a story. */
const hearScene: typeof conn.subscribeZTMessage = (scene, listener) => {
  const { own } = networks;
  // Each message has to pass the user's own network first. If the way is barred it is dropped
  // without an error, as a phone without a connection would miss it.
  const tell = ({ content }: { content: string }) =>
    own.way().then(
      () => listener(content),
      () => {},
    );
  world.scenes.listen(scene, tell);
  // Must pass the same `tell` that was registered, not `listener`, which the world has never seen.
  return () => world.scenes.leave(scene, tell);
};

const stories: Stories = {
  async 'a man who pays by the minute'(me, other) {
    const { room } = await enter(me, other, 'PRIVATE', (place) => appear(place, other, 0));
    room.publishing.agree();
    await room.mic.handleAudienceJoinLiveToGuest();
    const minutes = room.own(new PaidMinutes(room));
    return {
      act: () => wait(10).then(() => true),
      outcome: () => [...diamonds(me), earned(other), room.role, minutes.phase],
    };
  },
  async 'a woman who is paid by the minute'(me, other) {
    const { place, room } = await enter(me, me, 'PRIVATE');
    // She publishes as the host first; only then does the other pay, take a seat and appear.
    await room.publishing.startSelfPublish(streamOf(place, me.id), 0, 'host', true);
    payForMic(world, place, other);
    world.rooms.sit(place, other);
    await appear(place, other, 2);
    return {
      act: () => wait(10).then(() => true),
      outcome: () => [earned(me), room.role, room.isRegistered, place.seats.size],
    };
  },
  async 'a bid'(me, other) {
    const { place, room, shown } = await auction(me, other);
    return {
      async act() {
        // The gift is taken from the auction at each try. If the app knows of none, no bid is made
        // and the try fails.
        const { gift } = room.auction?.infoController ?? {};
        return gift && (await bidding.run(room, gift, 2))?.errorCode === 0;
      },
      outcome: () => [auctionOf(place).bids.get(me.id), ...diamonds(me), shown()],
      loses: '/api/play/send_share',
    };
  },
  async 'a round that ends meanwhile'(me, other) {
    const { place, shown } = await auction(me, other);
    return {
      async act() {
        // The world ends the round by itself: first the wish goes, then the result is announced.
        // Nothing is done through the app, so `shown` depends on what reaches it.
        clearWish(world, place);
        tellAuction(world, place, 'result', { auction_result: 3 });
        await wait(0.3);
        return true;
      },
      outcome: shown,
    };
  },
  async 'a song request'(me, other) {
    const { place, room } = await songHall(me, other);
    // Makes whoever is asked about count as being on the mic, so that the singer can be chosen
    // without a seat.
    vi.spyOn(room, 'checkUserOnLive').mockReturnValue({} as never);
    const order = { singer: new UserInfo({ id: other.id }), song: new LiveRoomSongModel({ song: '四', songId: 4 }) };
    const rose = room.gifts.wall.listOf(Tab.normal).find(({ name }) => name === '玫瑰');
    return {
      async act() {
        await payForSong(room, order, Tab.normal, rose);
        // The payment's own result is not used; the tip on choosing a song is the sign that it
        // went through.
        return room.songRequests?.showChooseSongTip;
      },
      outcome: () => [songHallOf(place).waiting.length, ...diamonds(me)],
    };
  },
  async 'songs that begin and end meanwhile'(me, other) {
    const { place, shown, songs } = await songHall(me, other);
    const [first, second] = songs;
    return {
      async act() {
        // Needs two waiting songs; with fewer the try counts as failed.
        if (!first || !second) return;
        sing(world, place, first);
        await wait(1);
        endSong(world, place, first.id);
        await wait(1);
        // The first song has ended by now and the second stays unfinished, so the app should show
        // it as the one being sung.
        sing(world, place, second);
        return true;
      },
      outcome: shown,
    };
  },
  async 'a guest whose host is back'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE', (opened) => appear(opened, other, 0));
    room.publishing.agree();
    await room.mic.handleAudienceJoinLiveToGuest();
    return {
      async act() {
        await room.hostBreak.handleHostRePublish();
        return true;
      },
      outcome: () => [room.role, world.money.of(me.id, 'diamond').num, place.seats.size],
    };
  },
  async 'a room whose host is back'(me, other) {
    const { place, room } = await enter(me, other, 'LIVE');
    return {
      async act() {
        await room.profiles.handleUserReJoinRoom(); // the app does it by itself: the user can't repeat it
        return true;
      },
      // Compares the room object itself: the user must still be in the very room that was entered.
      outcome: () => world.rooms.with(me.id) === place,
    };
  },
};

tellEach(stories);
