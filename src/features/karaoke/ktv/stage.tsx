/*
 * Draws the stage from `videoPlayState`: the invitation, the countdown, or the film with its bar
 * of buttons, all over a blurred room background. The state and the song come from `chat.video`,
 * which changes them on the server's messages and each second of the countdown. The film also
 * needs the singer's seat in the room, as the picture is taken from there.
 */
import { StyleSheet, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { VideoWindow } from '#/base/views/video_window';
import { JhButton } from '#/components/jh_button';
import type { ChatViewProps } from '../in_karaoke';
import { isPlayable } from './ktv_video_feature';
import { StageBar } from './stage_bar';

/** The KTV stage: an invitation to sing, the next singer, or the song's film. */
export function KtvVideoWidget({ chat }: ChatViewProps) {
  // `Ready` and the bar have no subscription to `chat.video` of their own; the countdown and the
  // buttons move because this redraws them.
  useRedraw(chat.video);
  const { videoPlayState } = chat.video;
  return (
    <View style={s.stage}>
      <View style={[StyleSheet.absoluteFill, s.glass]}>
        <Img src={chat.background.url || 'images/voice_room_bg.png'} blur={16} style={s.behind} />
        <View style={[StyleSheet.absoluteFill, s.shade]} />
      </View>
      {videoPlayState === 'normal' && chat.gameType !== '' && <Idle chat={chat} />}
      {videoPlayState === 'readyToPlay' && <Ready chat={chat} />}
      {videoPlayState === 'playing' && (
        <>
          <Film chat={chat} />
          <StageBar chat={chat} />
        </>
      )}
    </View>
  );
}

/**
 * Used for the empty stage and also in place of the film when the singer has no seat. `flex: 1`
 * lets it fill either height, 244 or 198.
 */
const Idle = ({ chat }: ChatViewProps) => (
  <View style={s.idle}>
    <Txt size={18} weight={600} color={colors.white}>
      暂无人点歌
    </Txt>
    <Txt size={14} color={colors.pale}>
      唱歌请带耳机避免回音
    </Txt>
    <JhButton
      guard
      icon="music-notes-fill"
      text="我要点歌"
      size="medium"
      width={140}
      onPressed={() => chat.video.clickChooseSongs()}
      style={s.choose}
    />
  </View>
);

function Ready({ chat }: ChatViewProps) {
  const { currentPlaySong: song, readyCountDown } = chat.video;
  // The controller sets the song before it sets 'readyToPlay', so this mainly narrows the optional
  // field.
  if (!song) return null;
  return (
    <View style={s.ready}>
      <View style={s.singer}>
        <Img src={song.singPortrait} width={64} height={64} radius={32} placeholder="images/avatar_default.png" />
      </View>
      <View style={s.next}>
        <Txt size={18} weight={600} color={colors.white} lines={1} style={s.nick}>
          {song.singNick}
        </Txt>
        <Txt size={18} weight={600} color={colors.white}>
          请准备！
        </Txt>
      </View>
      <Txt size={14} color={colors.pale} lines={2} style={s.song}>
        <Txt size={20} weight={700} color={colors.accentSoft}>
          {readyCountDown}
        </Txt>
        秒后播放：{song.singer} 演唱的 {song.songTitle}
      </Txt>
      <View style={s.hint}>
        <Txt size={12} color={colors.white}>
          带好耳机演唱，体验更佳
        </Txt>
      </View>
    </View>
  );
}

/** The singer's stream carries the song's film as its picture. */
function Film({ chat: { room, video }, chat }: ChatViewProps) {
  // Seats come and go with the live users, so the lookup below has to be repeated when they
  // change.
  useRedraw(room.onLiveUsersController);
  const { currentPlaySong: song } = video;
  const seat = isPlayable(song) ? room.getOnLiveItemControllerByUserId(song.singUid) : undefined;
  // Stands before the return and runs even with no seat, since hooks must be called in the same
  // order on each render. It brings the redraw when the seat's `textureId` changes.
  useRedraw(seat);
  return (
    <View style={s.film}>
      {seat ? <VideoWindow id={seat.textureId} width={WIDTH} height={198} /> : <Idle chat={chat} />}
    </View>
  );
}

/** With the gap above it, in design units. */
export const STAGE_HEIGHT = 252;
/** In design units. */
const WIDTH = 352;
/**
 * The heights depend on each other: the film's 198 and the bar's 46 make the stage's 244, and with
 * the margin of 8 that is the 252 of `STAGE_HEIGHT`. Change them together. Likewise the ring
 * around the portrait is 64 + 2 × 3 = 70 wide, hence its radius of 35.
 */
const s = sheet({
  stage: { width: WIDTH, height: 244, marginTop: 8, alignSelf: 'center', borderRadius: 16, overflow: 'hidden' },
  glass: { overflow: 'hidden' },
  /** A blur pales towards the edges. */
  behind: { position: 'absolute', top: -20, right: -20, bottom: -20, left: -20, backgroundColor: 'transparent' },
  shade: { backgroundColor: colors.shade },
  idle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  choose: { marginTop: 12 },
  ready: { flex: 1, paddingHorizontal: 24, alignItems: 'center', justifyContent: 'center', gap: 8 },
  singer: { padding: 3, borderRadius: 35, backgroundColor: colors.accentSoft },
  next: { maxWidth: '100%', flexDirection: 'row', gap: 6 },
  nick: { flexShrink: 1 },
  song: { textAlign: 'center' },
  hint: {
    height: 26,
    marginTop: 4,
    paddingHorizontal: 14,
    borderRadius: 13,
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  film: { height: 198, backgroundColor: colors.night },
});
