import { View } from 'react-native';
import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { LiveRoomChooseSongHotRankModel } from '#/model/song_request';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { LiveRoomChooseSongFrame, showSongSheet } from './song_frame';

interface RankProps {
  room: RoomController;
  recordId: string;
}

class Supporters extends PagedRows<LiveRoomChooseSongHotRankModel> {
  constructor(
    readonly liveId: string,
    readonly recordId: string,
  ) {
    super();
  }
  protected override load() {
    return liveRoomRequestMusicAction.getSongHotRankList(this.liveId, this.recordId);
  }
  protected override idOf({ recordUid }: LiveRoomChooseSongHotRankModel) {
    return recordUid;
  }
}

/** Who has paid for a song, the most generous first. */
export const showSupportRank = (room: RoomController, recordId: string) =>
  void showSongSheet(<LiveRoomChooseSongHotList room={room} recordId={recordId} />);

function LiveRoomChooseSongHotList({ room, recordId }: RankProps) {
  const supporters = useModel(() => new Supporters(room.roomInfo.liveId ?? '', recordId));
  return (
    <LiveRoomChooseSongFrame title="支持榜">
      <RowsView
        list={supporters}
        nobody="支持榜暂时是空的～"
        picture="images/invite_upload_avatar_new.png"
        top={60}
        header={<View style={s.head} />}
        row={({ recordUid, recordNick = '', recordPortrait = '', songScore }, i) => (
          <View style={s.row}>
            <Txt size={14} weight={600} color={i < 3 ? colors.accent : colors.faint} style={s.rank}>
              {i + 1}
            </Txt>
            <Tap
              aria-label={`${recordNick}的名片`}
              hitSlop={8}
              onPress={() =>
                showUserModal(
                  UserInfo.fromUserBase(new UserBase({ uid: recordUid, nick: recordNick, portrait: recordPortrait })),
                  room.roomInfo,
                )
              }
            >
              <Img src={recordPortrait} width={36} height={36} radius={18} placeholder="images/avatar_default.png" />
            </Tap>
            <Txt size={14} lines={1} color={colors.ink} style={s.name}>
              {recordNick}
            </Txt>
            <Img src="images/live_choose_song_diamonds.png" width={12} height={12} style={s.clear} />
            <Txt size={14} weight={500} color={colors.accent}>
              {getFireNum(songScore)}
            </Txt>
          </View>
        )}
      />
    </LiveRoomChooseSongFrame>
  );
}

/** Cut, never rounded up: 99999 is "9.9w". */
const getFireNum = (score = 0) => (score > 9999 ? `${(Math.trunc(score / 1000) / 10).toFixed(1)}w` : String(score));

const s = sheet({
  head: { height: 8 },
  row: { height: 53, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 4 },
  rank: { width: 24 },
  name: { flex: 1, marginLeft: 6 },
  clear: { backgroundColor: 'transparent' },
});
