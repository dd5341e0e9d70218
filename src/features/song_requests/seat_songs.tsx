/*
 * Draws the song state of one seat: an animation over the seat whose user sings, and a tag beside
 * its number. The tag follows the state that the songs controller gives for the user, and is a
 * button to ask for a song, the amount still missing to come first, or a sign that this singer is
 * next. Nothing is drawn if the room has no song requests, the mode is off or the seat is empty.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { trackChooseSongClick, trackQueueJumpClickEvent } from '#/control/track/track_song';
import type { SeatViewProps } from '#/features/room/feature_views';
import { isMe } from '#/model/dadavav';
import { RequestMusicPersonSingState as SingState } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { getFormatStrForIntNum } from '#/utils/amount_text';
import { orderSongPrepare } from './choose_song';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** Beside the number of a seat: whether its user can be asked for a song, is next, or sings. */
export function SeatSongs({ room, seat }: SeatViewProps) {
  const { songRequests: songs } = room;
  // Both hooks run before the early return and accept a missing controller, because React needs
  // the same hooks in the same order at each render.
  useRedraw(songs);
  useRedraw(songs?.records);
  const user = seat.onLiveUser?.publisher;
  if (!songs?.liveMusicRequestSwitch || !user) return null;
  const { position } = seat;
  // The seat at position 0 gets a larger offset for its tag, 32 instead of 19.
  return (
    <>
      {songs.singingSelectPosition === position && (
        <Svga src="images/seven_room_talk.svga" fit="cover" style={s.singing} />
      )}
      <Layer top={0} left={position === 0 ? 32 : 19}>
        <Tag songs={songs} user={user} position={position} />
      </Layer>
    </>
  );
}

interface TagProps {
  songs: LiveRoomRequestMusicController;
  user: UserInfo;
  position: number;
}

function Tag({ songs, user, position }: TagProps) {
  switch (songs.getPersonSingStateWithUid(user.id)) {
    case SingState.PersonRequestMusicSingSing:
      return <Ask songs={songs} user={user} position={position} />;
    case SingState.PersonRequestMusicSingInsert:
      return <Missing songs={songs} user={user} />;
    case SingState.PersonRequestMusicSingWaiting:
      return <Svga src="images/live_request_music_will_song_icon.svga" fit="contain" style={s.next} />;
  }
  // Reached for any state without a case above; the seat then has no tag.
  return null;
}

function Ask({ songs, user, position }: TagProps) {
  // Users get no button to ask themselves for a song.
  if (isMe(user.id)) return null;
  // Position 0 has its own, wider picture: 36 units instead of 31, at the same height.
  const [picture, width] = position === 0 ? ['host_tip', 36] : ['icon', 31];
  const ask = () => {
    trackChooseSongClick(user.id);
    orderSongPrepare(songs.room, position);
  };
  return (
    <Tap guard role="button" aria-label={`请${user.nick}唱歌`} onPress={ask}>
      <Img src={`images/live_room_choose_song_${picture}.png`} width={width} height={17} style={s.clear} />
    </Tap>
  );
}

/** What this singer's song still lacks to come first. */
function Missing({ songs, user }: Omit<TagProps, 'position'>) {
  const { insertQueueInfo, guestSingerStatusList } = songs;
  // Undefined if the singer is not in the list, which is not the same as 0: someone with nothing
  // paid yet still gets the tag, with the full price as the gap.
  const paid = guestSingerStatusList.find(({ uid }) => uid === user.id)?.schedule;
  const price = insertQueueInfo?.curPrice;
  // With a price of 100 and 30 paid, the tag says that 70 are missing. Once the price is reached
  // there is nothing to show.
  if (paid === undefined || price === undefined || paid >= price) return null;
  // Opens the gift wall with this singer as the receiver; no gift is sent by the tap itself.
  const give = () => {
    trackQueueJumpClickEvent(user.id);
    songs.room.gifts.handleOpenGiftWallToSendGiftToUser(user);
  };
  return (
    <Tap
      guard
      role="button"
      aria-label={`帮${user.nick}插队`}
      onPress={give}
      style={[s.missing, songs.room.isOwner && s.besideButton]}
    >
      <Img src="images/live_room_insert_song_icon.png" width={32} height={17} style={s.clear} />
      <View style={s.pill}>
        <Txt size={10} lines={1} color={colors.white}>
          差{getFormatStrForIntNum(price - paid)}钻石
        </Txt>
      </View>
    </Tap>
  );
}

/**
 * For the owner, `missing` is held to a width of 60. The icon takes 32 of it, so a pill that no
 * longer fits beside it wraps onto the next line instead of reaching under the other button.
 */
const s = sheet({
  clear: { backgroundColor: 'transparent' },
  singing: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 40, pointerEvents: 'none' },
  next: { width: 60, height: 17 },
  missing: { flexDirection: 'row', flexWrap: 'wrap' },
  /** The owner's button to manage the seat stands at its other corner. */
  besideButton: { width: 60 },
  pill: {
    height: 17,
    paddingHorizontal: 5,
    justifyContent: 'center',
    borderTopRightRadius: 8.5,
    borderBottomRightRadius: 8.5,
    backgroundColor: colors.shade,
  },
});
