import { View } from 'react-native';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import { Act } from '#/control/act';
import { trackSongDiangebangsuibianchang, trackSongDiangedandiange } from '#/control/track/track_song';
import type { RoomController } from '#/features/room/room_controller';
import { type LiveRoomSongGiftModel, LiveRoomSongModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { LiveRoomChooseSongController } from './choose_song_controller';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';

/** A song, and the gift that its singer wants for it at least. */
export interface SongChoice {
  song: LiveRoomSongModel;
  songGift?: LiveRoomSongGiftModel;
}

/** Leaves the choice to the singer. */
export const anySong = () => new LiveRoomSongModel({ song: '随便唱', songId: 0 });

interface SheetProps {
  room: RoomController;
  singer: UserInfo;
  title: string;
  /** The host adds a song without paying. */
  fromHostAddPage?: boolean;
  onChooseSong: (choice: SongChoice) => Promise<void>;
}

/** The songs of a singer. Needs a `key` where the singer can change. */
export function LiveRoomChooseSongSheet({ room, singer, title, fromHostAddPage, onChooseSong }: SheetProps) {
  const songs = useModel(() => new LiveRoomChooseSongController(room, singer));
  const choosing = useModel(
    () => new Act((song: LiveRoomSongModel) => onChooseSong({ song, songGift: songs.songGift })),
  );
  const verb = fromHostAddPage ? '添加' : '点歌';
  const choose = (song: LiveRoomSongModel) => {
    trackSongDiangedandiange();
    void choosing.run(song);
  };
  const chooseAny = () => {
    trackSongDiangebangsuibianchang();
    void choosing.run(anySong());
  };
  return (
    <View style={s.sheet}>
      <Txt size={12} lines={1} color={colors.faint} style={s.title}>
        {title}
      </Txt>
      <RowsView
        list={songs}
        nobody="歌单是空的～"
        picture="images/invite_upload_avatar_new.png"
        top={30}
        row={(song, i) => (
          <View style={s.row}>
            <Txt size={14} color={colors.faint} style={s.number}>
              {i + 1}
            </Txt>
            <Txt size={16} lines={1} color={colors.ink} style={s.name}>
              {song.song ?? ''}
            </Txt>
            <JhButton guard text={verb} kind="quiet" width={56} onPressed={() => choose(song)} size="small" />
          </View>
        )}
        footer={<View style={s.foot} />}
      />
      {songs.isKnown && (
        <Gradient colors={gradients.fade} direction="down" style={s.bottom}>
          <JhButton
            guard
            text={fromHostAddPage ? '添加随便唱' : '随便唱'}
            width={260}
            act={choosing}
            onPressed={chooseAny}
          />
        </Gradient>
      )}
    </View>
  );
}

/** Whether the singer has taken a song out of the list meanwhile. Then the user is told. */
export async function isDeleted({ songId }: LiveRoomSongModel, singer: UserInfo): Promise<boolean> {
  const isGone = !!songId && (await liveRoomRequestMusicAction.checkSongAvailable(songId, singer.id));
  if (isGone) showToastWidget('该歌曲已被歌手删除哦~');
  return isGone;
}

/** Lets the user choose a song from a singer's list. Resolves without a choice if the sheet is closed. */
export const showSongsOf = (room: RoomController, singer: UserInfo) =>
  showSongSheet<SongChoice>(<LiveRoomChooseSongChangeSheet room={room} singer={singer} />);

function LiveRoomChooseSongChangeSheet({ room, singer }: Pick<SheetProps, 'room' | 'singer'>) {
  const route = useRoute();
  const choose = async (choice: SongChoice) => {
    if (!(await isDeleted(choice.song, singer))) route.close(choice);
  };
  return (
    <LiveRoomChooseSongFrame title={`${singer.nick}的歌单`}>
      <LiveRoomChooseSongSheet room={room} singer={singer} title="歌单列表" onChooseSong={choose} />
    </LiveRoomChooseSongFrame>
  );
}

const s = sheet({
  sheet: {
    flex: 1,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    overflow: 'hidden',
    backgroundColor: colors.card,
  },
  title: { paddingTop: 14, paddingBottom: 4, paddingHorizontal: 16 },
  row: { height: 54, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  number: { width: 24 },
  name: { flex: 1 },
  foot: { height: 110 },
  bottom: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 110,
    paddingBottom: 24,
    alignItems: 'center',
    justifyContent: 'flex-end',
    pointerEvents: 'box-none',
  },
});
