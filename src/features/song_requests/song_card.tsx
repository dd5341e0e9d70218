/*
 * Draws one song request: the singer, the song and the buttons above, and below them the person
 * who asked for it with a link to the supporters. Whether `position` is given decides the form:
 * without it the card has a picture behind it and an animation as its marker, with it a plain
 * ground and the number. Together with the room's owner flag it also selects the main button's
 * text. The card holds no state; taps on the main and edit buttons go to the parent's callbacks.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { trackSongDiangebanghuobao } from '#/control/track/track_song';
import type { RoomController } from '#/features/room/room_controller';
import { showUserModal } from '#/features/user_card/show_user_modal';
import { isMe } from '#/model/dadavav';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';
import type { UserInfo } from '#/model/user';
import type { LiveRoomRequestMusicController } from './song_requests_feature';
import { showSupportRank } from './support_rank';

const RED = colors.accent;

/**
 * `songs` supplies both the room and the act that the main button is tied to. `insertGap` is
 * printed as it comes, so '30' reads 差30钻, and it is left out for the first in the queue.
 */
interface CardProps {
  songs: LiveRoomRequestMusicController;
  record: LiveRoomMusicianSingModel;
  /** In the queue, from 1 on. Undefined for the song that is being sung. */
  position?: number;
  /** Diamonds that are missing for it to come first, as they are shown. */
  insertGap?: string;
  /**
   * Called by the main button whatever its text says, so the parent has to work out from the same
   * facts, owner and position, which action is meant.
   */
  onPress: () => void;
  /** For the host. */
  onEdit?: () => void;
}

/** A requested song: who sings it, who has paid for it, and what the user can do about it. */
export function LiveRoomRequestMusicPersonItemWidget(props: CardProps) {
  const { songs, record, position, insertGap, onPress, onEdit } = props;
  const { room } = songs;
  // Looks at who asked for the song, not at who sings it: singers get no border on a song that
  // somebody else requested from them.
  const isOwn = isMe(record.recordUid);
  const showSupporters = () => {
    trackSongDiangebanghuobao();
    void showSupportRank(room, record.recordId ?? '');
  };
  // Tests for undefined and not for a falsy value, as the marker, the ground and the border of the
  // card all hang on this one answer.
  const isSinging = position === undefined;
  // The text also sets the look: 完成 and 打赏 are compared below to make the button quiet. Whoever
  // rewords them in `buttonOf` has to change that comparison too, or the button turns into a main
  // one.
  const button = buttonOf(room.isOwner, position);
  return (
    <View style={[s.card, !isSinging && s.waiting, !isSinging && isOwn && s.own]}>
      {isSinging && <Img src="images/live_request_music_item_bg.png" width={343} height={108} style={s.ground} />}
      <View style={s.top}>
        <View style={s.marker}>
          {isSinging ? (
            <Svga src="images/live_red.svga" style={s.bars} />
          ) : (
            <Txt size={14} weight={600} color={position === 1 ? RED : colors.faint}>
              {position}
            </Txt>
          )}
        </View>
        <Person room={room} user={record.tranferUserinfo} size={44} />
        <View style={s.about}>
          <Txt size={14} weight={500} lines={1} color={colors.ink}>
            {record.singNick ?? ''}
          </Txt>
          <Txt size={12} lines={1} color={colors.faint}>
            歌曲:{record.song ?? ''}
          </Txt>
        </View>
        <View style={s.buttons}>
          <View style={s.row}>
            {onEdit && (
              <Tap sinks guard role="button" onPress={onEdit} style={s.small}>
                <Txt size={12} color={colors.accent}>
                  修改
                </Txt>
              </Tap>
            )}
            <JhButton
              guard
              text={button}
              kind={button === '完成' || button === '打赏' ? 'quiet' : 'main'}
              width={50}
              act={songs.changes}
              to={record.recordId}
              onPressed={onPress}
              size="small"
            />
          </View>
          {insertGap !== undefined && position !== 1 && (
            <Txt size={10} color={RED}>
              差{insertGap}钻
            </Txt>
          )}
        </View>
      </View>
      <View style={s.divider} />
      <View style={s.foot}>
        <Txt size={12} color={colors.faint}>
          点歌老板:
        </Txt>
        <Person room={room} user={record.getRecordBossUserInfo} size={18} />
        <Txt size={12} lines={1} color={colors.muted} style={s.asker}>
          {record.recordNick ?? ''}
        </Txt>
        <Tap role="button" hitSlop={6} onPress={showSupporters} style={s.rank}>
          <Txt size={12} color={colors.faint}>
            支持榜
          </Txt>
          <Img src="images/authentication_right_arrow.png" width={10} height={10} fit="contain" style={s.clear} />
        </Tap>
      </View>
    </View>
  );
}

/** The owner leads the queue; all others pay. */
function buttonOf(isOwner: boolean, position?: number): string {
  // The place in the queue doesn't matter to the owner: a waiting song can be started from
  // position 3 as well as from position 1.
  if (isOwner) return position === undefined ? '完成' : '开始';
  // The first in the queue can't move further ahead, nor can the song that is being sung, so both
  // offer 打赏. Position 2 and those after it give 插队.
  return position === undefined || position === 1 ? '打赏' : '插队';
}

/**
 * A round portrait that opens the user's card, used for the singer at size 44 and for the asker at
 * 18. `room.roomInfo` is read at the tap, not when the portrait is drawn.
 */
function Person({ room, user, size }: { room: RoomController; user: UserInfo; size: number }) {
  return (
    <Tap aria-label={`${user.nick}的名片`} onPress={() => showUserModal(user, room.roomInfo)}>
      <Img src={user.portrait} width={size} height={size} radius={size / 2} placeholder="images/avatar_default.png" />
    </Tap>
  );
}

/**
 * `own` takes 1.5 off the horizontal padding for its border of 1.5, so 10.5 + 1.5 = 12 and the
 * content stays in line with the other cards. In the height of 108, `top` and the divider take
 * 70.5 and `foot` fills the rest.
 */
const s = sheet({
  card: { width: 343, height: 108, borderRadius: 12, paddingHorizontal: 12, overflow: 'hidden' },
  waiting: { marginBottom: 8, backgroundColor: colors.blush },
  own: { borderWidth: 1.5, borderColor: colors.accentSoft, paddingHorizontal: 10.5 },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  top: { height: 70, flexDirection: 'row', alignItems: 'center', gap: 8 },
  marker: { width: 18, alignItems: 'center' },
  bars: { width: 16, height: 16 },
  about: { flex: 1, gap: 4 },
  buttons: { alignItems: 'flex-end', gap: 3 },
  row: { flexDirection: 'row', gap: 6 },
  small: {
    width: 44,
    height: 26,
    borderRadius: 13,
    borderWidth: 1,
    borderColor: colors.accentSoft,
    alignItems: 'center',
    justifyContent: 'center',
  },
  divider: { height: 0.5, backgroundColor: colors.line },
  foot: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  asker: { flex: 1 },
  rank: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  clear: { backgroundColor: 'transparent' },
});
