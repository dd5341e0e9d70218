import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { scaled, screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';

/** Of most sheets about songs, in design units. */
const HEIGHT = 546;

interface FrameProps {
  /** Or tabs in its place. */
  title: string | ReactElement;
  hideBack?: boolean;
  /** On the right of the title. */
  icons?: ReactNode;
  height?: number;
  children: ReactNode;
}

/** What all sheets about songs have in common. */
export function LiveRoomChooseSongFrame({ title, hideBack, icons, height = HEIGHT, children }: FrameProps) {
  const route = useRoute();
  return (
    <View style={[s.frame, scaled({ height }), { maxHeight: screen.height - screen.top }]}>
      <Img src="images/live_room_request_music_pop_bg.png" style={s.ground} />
      <View style={s.head}>
        <View style={s.side}>
          {!hideBack && (
            <Tap aria-label="返回" hitSlop={10} onPress={() => route.close()}>
              <Img src="images/choose_song_back.png" width={24} height={24} style={s.clear} />
            </Tap>
          )}
        </View>
        {typeof title === 'string' ? (
          <Txt size={16} weight={500} lines={1} color={colors.ink} style={s.title}>
            {title}
          </Txt>
        ) : (
          title
        )}
        <View style={[s.side, s.right]}>{icons}</View>
      </View>
      <View style={s.content}>{children}</View>
    </View>
  );
}

/** Opens such a sheet over the room, or over another one. */
export const showSongSheet = <R,>(view: ReactNode) => showModalBottomSheetWithAlpha<R>(view, { full: true, dim: 0.3 });

const s = sheet({
  frame: {
    width: 375,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    overflow: 'hidden',
    backgroundColor: colors.blush,
  },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  clear: { backgroundColor: 'transparent' },
  head: {
    height: 48,
    paddingHorizontal: 12,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 0.5,
    borderColor: colors.line,
  },
  side: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  title: { maxWidth: 240 },
  right: { justifyContent: 'flex-end', gap: 12 },
  content: { flex: 1 },
});
