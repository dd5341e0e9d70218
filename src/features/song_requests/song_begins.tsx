/*
 * Draws a card in the middle of its parent and calls `onClose` when it should go: after three
 * seconds, or when the cross is tapped. It has no state and doesn't hide itself, so the parent has
 * to remove it on that call. Without a song the names stay empty and the portraits show the
 * default picture.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import type { LiveRoomMusicianSingModel } from '#/model/song_request';

/** In milliseconds. */
const STAYS = 3000;

/** Whose song begins, and who has asked for it. The room around the card can still be tapped. */
export function LiveRoomChooseSongPlayStartWidget(props: { song?: LiveRoomMusicianSingModel; onClose: () => void }) {
  const { song, onClose } = props;
  // A new `onClose` function restarts the wait: if the parent passes another one at 2000 ms, the
  // call comes at 5000 ms. `SongLayers` creates its function once, together with the element.
  useEffect(() => {
    const timer = setTimeout(onClose, STAYS);
    // Without this, a card that is closed by its cross after one second would still call `onClose`
    // two seconds later.
    return () => clearTimeout(timer);
  }, [onClose]);
  return (
    <View style={s.page}>
      <View accessibilityRole="alert" style={s.card}>
        <Img src="images/live_room_choose_song_play_now_bg.png" width={291} height={169} style={s.ground} />
        <Txt size={18} weight={500} color={colors.white}>
          演唱开始
        </Txt>
        <View style={s.singer}>
          <View style={s.portrait}>
            <Portrait src={song?.singPortrait} size={48} />
            <Img src="images/live_choose_song_play_person_icon.png" width={34} height={14} style={s.badge} />
          </View>
          <View style={s.names}>
            <Txt size={16} weight={500} lines={1} color={colors.white}>
              {song?.singNick ?? ''}
            </Txt>
            <Txt size={14} lines={1} color={colors.white}>
              歌曲：{song?.song ?? ''}
            </Txt>
          </View>
        </View>
        <View style={s.divider} />
        <View style={s.asker}>
          <Txt size={14} color={colors.white}>
            点歌老板：
          </Txt>
          <Portrait src={song?.recordPortrait} size={22} />
          <Txt size={14} lines={1} color={colors.white} style={s.name}>
            {song?.recordNick ?? ''}
          </Txt>
        </View>
        <Tap aria-label="关闭" hitSlop={10} onPress={onClose} style={s.close}>
          <CloseMark on="picture" />
        </Tap>
      </View>
    </View>
  );
}

const Portrait = ({ src, size }: { src?: string; size: number }) => (
  <Img src={src} width={size} height={size} radius={size / 2} placeholder="images/avatar_default.png" />
);

/**
 * `box-none` lets taps through the page, which covers its whole parent, while the card still takes
 * its own. Some numbers depend on each other: the portrait's radius of 26 is half of 48 plus two
 * borders of 2, and the badge is centred by (48 - 34) / 2 = 7.
 */
const s = sheet({
  page: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  card: { width: 291, height: 169, paddingTop: 15, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  singer: { flexDirection: 'row', alignItems: 'center', width: 258, gap: 12, marginTop: 8, marginBottom: 15 },
  portrait: { borderRadius: 26, borderWidth: 2, borderColor: colors.white },
  badge: { position: 'absolute', left: 7, bottom: -6, backgroundColor: 'transparent' },
  names: { flex: 1, gap: 3 },
  divider: { width: 258, height: 1, backgroundColor: colors.glass },
  asker: { flex: 1, width: 258, flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1 },
  close: { position: 'absolute', top: 10, right: 13 },
});
