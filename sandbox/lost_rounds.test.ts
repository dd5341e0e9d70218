import { vi } from 'vitest';
import { SongChange } from '#/api/live_room_request_music_action';
import type { Route } from '#/base/navigation';
import * as dialogs from '#/components/dialog/confirm_dialog';
import * as conn from '#/control/sdk/conn_sdk';
import { bidding } from '#/features/auction/bid';
import { AuctionContentSetController } from '#/features/auction/wish_setting';
import { thisLogin } from '#/features/login/this_login';
import { JumpPrices } from '#/features/song_requests/jump_prices_state';
import { payForSong } from '#/features/song_requests/pay_for_song';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { SongModel } from '#/model/song';
import { LiveRoomSongModel } from '#/model/song_request';
import { UserInfo } from '#/model/user';
import { PaidMinutes } from '#/page/private_room/paid_minutes';
import { streamEngine } from '#/platform/stream/engine';
import { SONGS } from './cast/songs';
import { world } from './test_services';
import { appear, enter, networks, reading, type Stories, TOLD, tellEach, wait } from './test_stories';
import { auctionOf, bid, clearWish, giftsOf, offer, seatInAuction, tellAuction } from './world/auctions';
import type { Gift } from './world/gifts';
import { songRecord, songsOf } from './world/ktv_queue';
import { payForMic } from './world/mic';
import type { Person } from './world/person';
import { type Room, streamOf } from './world/rooms';
import { endSong, sing, songHallOf, turnSongs, wishFor } from './world/song_requests';

// What goes on in a room for a while: minutes that are paid, rounds of an auction, songs.

const diamonds = ({ id }: Person) => [world.money.of(id, 'diamond').num, payAdapter.balance?.diamond.num];
const earned = ({ id }: Person) => world.money.of(id, 'coin').num;

/** An auction in which the other one has made a wish. */
async function auction(me: Person, owner: Person, other: Person) {
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(world.life, 'plays').mockReturnValue(true); // nobody makes the next wish for her
  const { place, room } = await enter(me, owner, 'ROOMPLAY', (place) => {
    seatInAuction(world, place, other.id, 'auctioneer');
    offer(world, place, { goods: 'guard', expire: 86_400, gift: giftsOf('guard')[0] as Gift });
  });
  const shown = () => {
    const { infoController: info, rankController: rank } = room.auction ?? {};
    return [room.auction?.getAuctionState(), room.auction?.hasRound, info?.goods, rank?.bidders[0]?.id === me.id];
  };
  return { place, room, shown };
}

/** A room in which people sing what others ask for. */
async function songHall(me: Person, owner: Person, other: Person, prepare: (place: Room) => unknown = () => {}) {
  vi.spyOn(conn, 'subscribeZTMessage').mockImplementation(hearScene);
  const { place, room } = await enter(me, owner, 'SEVENFRIEND', (place) => {
    if (owner !== other) world.rooms.sit(place, other);
    turnSongs(world, place, owner.id, true);
    for (const song of ['一', '二', '三']) wishFor(world, place, other.id, other.id, song);
    return prepare(place);
  });
  await wait(2);
  const { waiting } = songHallOf(place);
  const shown = () => {
    const { records, guestSingerStatusList: singers } = room.songRequests ?? {};
    return [records?.count, records?.singing?.song, singers?.map(({ state }) => state)];
  };
  return { place, room, shown, songs: [...waiting] };
}

/** The app has one long connection, which would outlast a story. */
const hearScene: typeof conn.subscribeZTMessage = (scene, listener, catchUp) => {
  const { own } = networks;
  const tell = ({ content }: { content: string }) =>
    own.way().then(
      () => listener(content),
      () => {},
    );
  world.scenes.listen(scene, tell);
  const endListening = own.onChange((connection) => connection !== 'none' && catchUp());
  return () => {
    endListening();
    world.scenes.leave(scene, tell);
  };
};

const lead = (change: SongChange) => async (me: Person, other: Person) => {
  const { room, shown, songs } = await songHall(me, me, other);
  return {
    act: () => room.songRequests?.setStartAndCompleteMusicState(change, songs[0]?.id) ?? Promise.resolve(),
    outcome: shown,
  };
};

const stories: Stories = {
  async 'a man who pays by the minute'(me, other) {
    const { room } = await enter(me, other, 'PRIVATE', (place) => appear(place, other, 0));
    room.publishing.agree();
    await room.mic.handleAudienceJoinLiveToGuest();
    const minutes = room.own(new PaidMinutes(room));
    return {
      act: () => wait(10).then(() => true),
      outcome: () => (room.isRegistered ? [...diamonds(me), earned(other), room.role, minutes.phase] : TOLD),
    };
  },
  async 'a woman who is paid by the minute'(me, other) {
    const { place, room } = await enter(me, me, 'PRIVATE');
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
    const { place, room, shown } = await auction(me, other, other);
    return {
      async act() {
        const { gift } = room.auction?.infoController ?? {};
        return gift && (await bidding.run(room, gift, 2))?.errorCode === 0;
      },
      outcome: () => [auctionOf(place).bids.get(me.id), ...diamonds(me), shown()],
    };
  },
  async 'a wish that he sells'(me, other) {
    const { place, room, shown } = await auction(me, me, other);
    bid(world, place, other.id + 1, 10);
    return {
      async act() {
        await room.auctionRounds?.showClickVolDialog();
        await wait(0.3);
        return room.auction?.getAuctionState() === 1;
      },
      outcome: () => [world.pledges.filter(({ auctioneer }) => auctioneer === other.id).length, shown()],
    };
  },
  async 'a round that ends without him'(me, other) {
    const { place, shown } = await auction(me, other, other);
    return {
      async act() {
        clearWish(world, place);
        tellAuction(world, place, 'result', { auction_result: 3 });
        await wait(0.3);
        return true;
      },
      outcome: shown,
    };
  },
  async 'a wish'(me, other) {
    const { place, room } = await enter(me, other, 'ROOMPLAY', (place) =>
      seatInAuction(world, place, me.id, 'auctioneer'),
    );
    const setting = new AuctionContentSetController(room).begin();
    thisLogin().atClose(() => setting.end());
    await wait(1);
    return {
      // Its sheet closes as soon as the wish is seen.
      act: async () => (await setting.clickSureBtn()) || !!room.auction?.infoController.gift,
      outcome: () => [auctionOf(place).record, room.auction?.infoController.goods, room.auction?.hasRound],
    };
  },

  async 'a song that he asks for'(me, other) {
    const { place, room } = await songHall(me, other, other);
    vi.spyOn(room, 'checkUserOnLive').mockReturnValue({} as never);
    const order = { singer: new UserInfo({ id: other.id }), song: new LiveRoomSongModel({ song: '四', songId: 4 }) };
    const rose = room.gifts.wall.listOf(Tab.normal).find(({ name }) => name === '玫瑰');
    return {
      async act() {
        await payForSong(room, order, Tab.normal, rose);
        return room.songRequests?.showChooseSongTip;
      },
      outcome: () => [songHallOf(place).waiting.length, ...diamonds(me)],
    };
  },
  async 'a song that the host adds'(me, other) {
    const { place, room } = await songHall(me, me, other);
    const song = new LiveRoomSongModel({ song: '四', songId: 4 });
    return {
      act: async () => (await room.songRequests?.adding.run(other.id, song))?.errorCode === 0,
      outcome: () => songHallOf(place).waiting.length,
    };
  },
  async 'prices that the host sets, for which people pay at once'(me, other) {
    const { place, room } = await songHall(me, me, other);
    vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
    const { songRequests: songs } = room;
    const prices = songs && new JumpPrices(songs).begin();
    if (prices) thisLogin().atClose(() => prices.end());
    prices?.setCurPrice(30);
    const [first] = songHallOf(place).waiting;
    if (first) first.score = 1;
    let isSaved = false;
    thisLogin().every(20, () => {
      if (first?.score === 0 && !isSaved) first.score = 7;
      isSaved ||= first?.score === 7;
    });
    const hasClosed = vi.fn(() => true);
    return {
      async act() {
        await prices?.saving.run({ close: hasClosed } as unknown as Route);
        return hasClosed.mock.calls.length > 0;
      },
      outcome: () => [songHallOf(place).low, first?.score],
    };
  },
  'a song that he lets begin': lead(SongChange.start),
  'a song that he takes out': lead(SongChange.delete),
  async 'songs that begin and end without him'(me, other) {
    const { place, shown, songs } = await songHall(me, other, other);
    const [first, second] = songs;
    return {
      async act() {
        if (!first || !second) return;
        sing(world, place, first);
        await wait(1);
        endSong(world, place, first.id);
        await wait(1);
        sing(world, place, second);
        return true;
      },
      outcome: shown,
    };
  },
  async 'a song that he sings'(me, other) {
    const { media, publisher } = streamEngine;
    const played = vi.spyOn(media, 'play').mockReset().mockResolvedValue();
    vi.spyOn(media, 'createRenderer').mockResolvedValue(1);
    vi.spyOn(media, 'destroyRenderer').mockResolvedValue(true);
    for (const step of ['stop', 'setMixed', 'setVolume', 'setAudioTrack'] as const)
      vi.spyOn(media, step).mockReturnValue(undefined as never);
    vi.spyOn(publisher, 'setCaptureVolume').mockReturnValue();
    const { place, room } = await enter(me, other, 'ROOMCHAT', (place) => {
      place.game = 'ktv';
      return appear(place, other, 0);
    });
    room.publishing.agree();
    world.rooms.sit(place, me);
    const { songs, video } = room.chatRoom ?? {};
    const [song] = SONGS.map((song) => SongModel.fromJson(songRecord(world, place, { song }, me)));
    // Whoever stays away for longer has lost his seat, and reads so.
    const isOff = () => room.role === 'audience';
    const hasRead = reading();
    return {
      async act() {
        if (song) await songs?.clickSong(song);
        await wait(1);
        return isOff() || (song && songs?.isChosen(song)) || hasRead('轮到你唱歌啦');
      },
      outcome: () => (isOff() ? TOLD : [songsOf(place).sung.length, played.mock.calls.length, video?.videoPlayState]),
    };
  },
};

tellEach(stories, { withTroubles: true });
