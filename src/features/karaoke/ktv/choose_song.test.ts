/*
 * Tests how a seated user chooses a song, how an open queue is reloaded, and how searches are
 * remembered. A real room runs on fake timers with its API calls stubbed: `open` enters it, and
 * the server's messages go in through `handleUpdateChatRoomInfo`. Results are read from the
 * toasts, the calls of the stubs and the rows of the list. `queue` is what the stubbed server
 * answers and `loaded` logs each such answer; both are emptied before every test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { chatRoomAction } from '#/api/chat_room_action';
import { ktvAction } from '#/api/ktv_action';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, testPhone, testServices } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { SongModel } from '#/model/song';
import { UserInfo } from '#/model/user';
import { ChooseSongList } from './choose_song_list';
import { KtvSearchSongController } from './search_song_controller';

const [ME, OTHER] = [7, 8];
/**
 * Positions in the controller's table of message parts: 4 ends in `onNextSong`, 7 in
 * `onSongChosen`.
 */
const [NEXT, CHOSEN] = [4, 7];

let services: ReturnType<typeof testServices>;
let queue: SongModel[];
let loaded: string[];

beforeEach(() => {
  vi.useFakeTimers();
  Dadavav.instance.currentLogonUser = new UserInfo({ id: ME, gender: 1, session: 's' });
  testPhone();
  services = testServices();
  queue = [];
  loaded = [];
  // Takes a function rather than the array, so that a test can assign a new `queue` later and the
  // next load answers with it.
  const list = (name: string, items: () => SongModel[]) => async () => {
    loaded.push(name);
    return { items: items() };
  };
  vi.spyOn(ktvAction, 'loadReadyToSingData').mockImplementation(list('queue', () => queue));
  vi.spyOn(chatRoomAction, 'doGetChatRoomConfig').mockResolvedValue(new ApiResponse(0, '', {}));
  vi.spyOn(auctionAction, 'doUpdateRole').mockResolvedValue(new ApiResponse(0));
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

const song = (id: number, more: Partial<SongModel> = {}) => new SongModel({ id, resourceUrl: `${id}.mp4`, ...more });

/**
 * Slot 0 is always taken by the other user. The 10 ms let the room's state arrive, without which
 * the room would know neither its slots nor its mode.
 */
async function open({ seated = true, owner = OTHER } = {}) {
  const slots = { 0: { id: OTHER }, 1: seated ? { id: ME } : null };
  vi.spyOn(chatRoomAction, 'doGetChatRoomInfo').mockResolvedValue(new ApiResponse(0, '', { slots, game_type: 'ktv' }));
  const room = await enteredRoom({ owner, roomType: 'ROOMCHAT', hostStreamId: 'host' }, [], 'audience');
  await vi.advanceTimersByTimeAsync(10);
  const { chatRoom } = room;
  if (!chatRoom) throw new Error('no chat room');
  return { room, chatRoom, songs: chatRoom.songs };
}

// A place of 4 is named in the toast, and null leaves the place out. An answer without data counts
// as a failure even though its code is 0.
test.each([
  [{ wait_song_total: 4 }, '点歌成功，当前歌曲排第4名', true],
  [{ wait_song_total: null }, '点歌成功', true],
  [undefined, '点歌失败,请稍后重试', false],
])('whoever has a seat chooses a song once: %j', async (data, toast, isDone) => {
  const { songs } = await open();
  const choose = vi.spyOn(ktvAction, 'ktvChooseSong').mockResolvedValue(new ApiResponse(0, '', data));
  const wish = song(3);
  // Both taps come before the first answer, so `chooseStatus` can't hold back the second one. Only
  // the running choice, known by the song's id, does.
  await Promise.all([songs.clickSong(wish), songs.clickSong(wish)]);
  expect([services.toast, choose.mock.calls.length, wish.chooseStatus === 1]).toEqual([[toast], 1, isDone]);
  await songs.clickSong(song(3, { resourceUrl: '' }));
  expect([services.toast.at(-1), choose.mock.calls.length]).toEqual(['歌曲信息不存在!', 1]);
});

// The last two columns count the applications for the mic and the changes of role once the delay
// is over.
test.each([
  ['a guest applies', OTHER, '上麦才能点歌哦，已帮你申请上麦', 1, 0],
  ['the owner sits down', ME, '上麦才能点歌哦，已帮你自动上麦', 0, 1],
])('without a seat nobody chooses: %s', async (_who, owner, toast, applications, seats) => {
  const { room, songs } = await open({ seated: false, owner });
  const choose = vi.spyOn(ktvAction, 'ktvChooseSong');
  const apply = vi.spyOn(room.applying, 'addJoinLiveList').mockResolvedValue(true);
  const seat = vi.mocked(auctionAction.doUpdateRole);
  // Entering the room may already have used this stub, and only calls after the tap should count.
  seat.mockClear();
  await songs.clickSong(song(3));
  // The toast comes first: at this point no application has gone out, whoever the user is.
  expect([services.toast, apply.mock.calls.length]).toEqual([[toast], 0]);
  // As long as `READING` in the feature; the application is sent when it has passed.
  await vi.advanceTimersByTimeAsync(500);
  expect([choose, apply, seat].map(({ mock }) => mock.calls.length)).toEqual([0, applications, seats]);
});

test('an open queue follows the room', async () => {
  const { chatRoom, songs } = await open();
  const tell = async (type: number) => {
    chatRoom.handleUpdateChatRoomInfo({ type, data: { next_song_info: { id: 1, sing_uid: OTHER } } });
    await vi.advanceTimersByTimeAsync(10);
  };
  await tell(CHOSEN);
  expect(loaded).toEqual([]); // nobody looks
  const list = new ChooseSongList(songs, 'readyToSing').begin();
  // The same song id from two singers has to stay two rows. The queue therefore tells rows apart
  // by the song object, not by its id.
  queue = [song(1, { singUid: OTHER }), song(1, { singUid: ME })];
  await tell(CHOSEN);
  expect(list.rows.length).toBe(2);
  queue = [song(1, { singUid: OTHER })];
  await tell(NEXT);
  expect(list.rows.length).toBe(1);
  list.end();
  await tell(NEXT);
  // One load when the list began, one for the chosen song and one for the next song. The message
  // after `end` adds none, because the closed list has left the controller's set.
  expect(loaded).toHaveLength(3);
});

test('a search that finds songs is remembered, the latest first', async () => {
  const search = new KtvSearchSongController('live').begin();
  const find = vi.spyOn(ktvAction, 'searchSongsWithContent');
  const searchFor = async (keyword: string, answer: Awaited<ReturnType<typeof ktvAction.searchSongsWithContent>>) => {
    find.mockResolvedValue(answer);
    await search.searchSongContent(keyword);
    return search.netSearchDataList.map(({ id }) => id);
  };
  const found = (...ids: number[]) => ({ items: ids.map((id) => song(id)) });
  expect(await searchFor('月', found(1))).toEqual([1]);
  expect(await searchFor('花', found(2, 3))).toEqual([2, 3]);
  // Searching for 月 again moves it ahead of 花 instead of adding it twice, as the history at the
  // end shows.
  expect(await searchFor('月', found(1))).toEqual([1]);
  // From here on nothing is found: an empty answer, an error and a blank keyword each leave the
  // last results in place, and each brings its own toast.
  expect(await searchFor('无', found())).toEqual([1]);
  expect(await searchFor('坏', new ApiResponse(5))).toEqual([1]);
  expect(await searchFor(' ', found(9))).toEqual([1]);
  expect(services.toast).toEqual([
    '暂时没有搜索到你要的歌曲哦~',
    '搜索歌曲数据失败,请稍后重试',
    '请先输入搜索歌曲名称',
  ]);
  expect(search.contentShowType).toBe('searchNetWork');
  // Clearing drops the results but keeps the history, which loses entries one at a time through
  // `deleteSearchHistory`.
  search.clear();
  expect([search.searchHistoryList, search.netSearchDataList]).toEqual([['月', '花'], []]);
  search.deleteSearchHistory('月');
  expect(search.searchHistoryList).toEqual(['花']);
});
