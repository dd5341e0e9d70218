/*
 * Leads from a singer on the mic to a song request, by three ways in. The picker lists the singers
 * with the chosen one's songs; the other two start from a seat, either with any song at once or
 * after a look at that singer's list. They end in showPayment, except when the host came to add a
 * song: then add sends it without payment. The order function holds the picker's checks and closes
 * the picker before either ending.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { liveRoomRequestMusicAction, SongChange } from '#/api/live_room_request_music_action';
import { useRedraw } from '#/base/controller';
import { nav, whileHere } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { NoData } from '#/base/views/no_data';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Act } from '#/control/act';
import { trackSongDiangebangqiehuan } from '#/control/track/track_song';
import type { RoomController } from '#/features/room/room_controller';
import { isMe } from '#/model/dadavav';
import type { LiveRoomSongModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showPayment } from './pay_song';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';
import { anySong, isDeleted, LiveRoomChooseSongSheet, type SongChoice, showSongsOf } from './song_sheet';

interface PickerProps {
  room: RoomController;
  /** The host adds a song without paying. */
  fromHostAddPage?: boolean;
}

/** Lets the user choose a singer and a song. */
export function showChooseSong(room: RoomController, { fromHostAddPage }: Omit<PickerProps, 'room'> = {}) {
  void showSongSheet(<LiveRoomChooseSongWidget room={room} fromHostAddPage={fromHostAddPage} />);
}

/** Asks the singer on a seat for any song. */
export function orderSongPrepare(room: RoomController, pos: number) {
  // An empty seat ends the call quietly. The singer is read once, here, so someone who takes the
  // seat while the list loads does not become the one who is paid.
  const singer = singerAt(room, pos);
  if (singer) void preparing.run(room, singer);
}

/** Shows what the singer on a seat sings, and asks for what the user chooses. */
export async function orderSongToSheet(room: RoomController, pos: number) {
  const singer = singerAt(room, pos);
  // Stays falsy when the seat is empty or the sheet brings no choice; both end without payment.
  const choice = singer && (await showSongsOf(room, singer));
  if (choice) showPayment(room, { singer, ...choice });
}

/** Only the singer's list tells which gift a song costs at least. */
const preparing = new Act(async (room: RoomController, singer: UserInfo) => {
  const asked = liveRoomRequestMusicAction.getSongSheetList(room.roomInfo.liveId ?? '', singer.id);
  const page = await whileHere(ShowProgressHud.during(asked));
  // An answer without items, or none at all, opens no payment. Of the page only songGift is used;
  // the song comes from anySong, not from the list.
  if (page && 'items' in page) showPayment(room, { singer, song: anySong(), songGift: page.songGift });
});

/**
 * Here pos is an index into onLiveItems and is not compared with an item's position field. An
 * index out of range or an empty seat gives undefined.
 */
const singerAt = (room: RoomController, pos: number) =>
  room.onLiveUsersController.onLiveItems[pos]?.onLiveUser?.publisher;

function LiveRoomChooseSongWidget({ room, fromHostAddPage }: PickerProps) {
  const { onLiveUsersController: mic } = room;
  useRedraw(mic);
  // Drops empty seats but keeps each person's own position. With people at positions 0 and 2, the
  // first render chooses the one at 2; position 0 starts chosen only if nobody sits higher.
  const singers = mic.onLiveItems.flatMap(({ position, onLiveUser }) =>
    onLiveUser?.publisher ? { position, user: onLiveUser.publisher } : [],
  );
  // Stays chosen after leaving the mic: nobody else is paid instead.
  const [chosen, choose] = useState(singers.find(({ position }) => position > 0) ?? singers[0]);
  // Tracks a switch only when the person differs. The entry is stored even for the same person, so
  // a tap after their move from seat 2 to 3 also renews the seat in the title.
  const changePerson = (singer: typeof chosen) => {
    if (singer?.user.id !== chosen?.user.id) trackSongDiangebangqiehuan();
    choose(singer);
  };
  return (
    <LiveRoomChooseSongFrame title={fromHostAddPage ? '添加歌单' : '点歌'}>
      <View>
        <Strip role="radiogroup" contentContainerStyle={s.singers}>
          {singers.map((singer) => (
            <Singer
              key={singer.user.id}
              user={singer.user}
              seat={seatName(singer.position)}
              isChosen={singer.user.id === chosen?.user.id}
              onPress={() => changePerson(singer)}
            />
          ))}
        </Strip>
      </View>
      {chosen ? (
        <LiveRoomChooseSongSheet
          key={chosen.user.id}
          room={room}
          singer={chosen.user}
          title={`${seatName(chosen.position)}的歌单`}
          fromHostAddPage={fromHostAddPage}
          onChooseSong={(choice) => order(room, chosen.user, choice, fromHostAddPage)}
        />
      ) : (
        <NoData text="麦上还没有歌手" picture="images/sayhi_new_empty.png" top={40} />
      )}
    </LiveRoomChooseSongFrame>
  );
}

/**
 * Position 0 is falsy and reads as the host; 3 gives 3麦.
 */
const seatName = (position: number) => (position ? `${position}麦` : '主持人');

async function order(room: RoomController, singer: UserInfo, choice: SongChoice, fromHostAddPage = false) {
  const isHost = room.role === 'host';
  // The host may choose their own songs; others who pick themselves are stopped here, with the
  // picker still open.
  if (isMe(singer.id) && !isHost) return showToastWidget('不能给自己点歌哦~');
  // Awaited before the picker closes, so a deleted song leaves the user there to choose another.
  if (await isDeleted(choice.song, singer)) return;
  // Leaves the picker first, so the payment opens over the room.
  nav.popUntil('/seven_kingdom_room');
  // Both are needed to skip payment: a host who came through the ordinary picker gets the payment
  // like the others.
  if (isHost && fromHostAddPage) await add(room, singer, choice.song);
  else showPayment(room, { singer, ...choice });
}

async function add(room: RoomController, { id: singUid }: UserInfo, { song, songId }: LiveRoomSongModel) {
  const { liveId = '' } = room.roomInfo;
  const answer =
    room.checkUserOnLive(singUid) &&
    (await liveRoomRequestMusicAction.setStartAndCompleteMusicState(liveId, SongChange.add, { songId, singUid, song }));
  // The chosen singer may have left the mic since. The check above then fails, no request is sent,
  // and the answer has no errorCode, so the user sees the failure text, as with a code other than
  // 0.
  showToastWidget(answer?.errorCode === 0 ? '添加成功' : '点歌失败，请重试');
}

interface SingerProps {
  user: UserInfo;
  seat: string;
  isChosen: boolean;
  onPress: () => void;
}

const Singer = ({ user, seat, isChosen, onPress }: SingerProps) => (
  <Tap guard role="radio" aria-checked={isChosen} aria-label={`${seat}${user.nick}`} onPress={onPress} style={s.singer}>
    <View style={[s.ring, isChosen && s.chosen]}>
      <Img src={user.portrait} width={42} height={42} radius={21} placeholder="images/avatar_default.png" />
    </View>
    <View style={[s.seat, isChosen && s.chosenSeat]}>
      <Txt size={10} weight={500} color={colors.white}>
        {seat}
      </Txt>
    </View>
  </Tap>
);

/**
 * The ring is 42 + 2 × 2 + 2 × 1.5 = 49 wide, hence the radius of 24.5. Its border is transparent
 * until chosen, so choosing changes the colour and moves nothing.
 */
const s = sheet({
  singers: { flexGrow: 1, paddingHorizontal: 12, paddingTop: 10, paddingBottom: 12, gap: 4 },
  singer: { width: 50, height: 54, alignItems: 'center' },
  ring: { padding: 2, borderRadius: 24.5, borderWidth: 1.5, borderColor: 'transparent' },
  chosen: { borderColor: colors.accent },
  seat: {
    position: 'absolute',
    bottom: 0,
    height: 14,
    paddingHorizontal: 5,
    borderRadius: 7,
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  chosenSeat: { backgroundColor: colors.accent },
});
