import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { scaled, screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { SheetHead } from '#/components/sheet_head';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';

/** The height of most sheets about songs, in design units. */
const HEIGHT = 546;

interface FrameProps {
  /** A text, or tabs: these have no buttons beside them. */
  title: string | ReactElement;
  hideBack?: boolean;
  /** On the right of the title. */
  icons?: ReactNode;
  height?: number;
  children: ReactNode;
}

/** Keeps the content above the phone's bottom bar. The last 24 units of each sheet are free anyway. */
const aboveBar = Math.max(0, screen.bottom - w(24));

/** The frame of all sheets about songs. */
export function LiveRoomChooseSongFrame({ title, hideBack, icons, height = HEIGHT, children }: FrameProps) {
  const route = useRoute();
  return (
    <View style={[s.frame, scaled({ height }), { maxHeight: screen.height - screen.top }]}>
      <Img src="images/live_room_request_music_pop_bg.png" style={s.ground} />
      {typeof title === 'string' ? (
        <SheetHead
          title={title}
          before={!hideBack && <Back onPress={() => route.close()} />}
          action={<View style={s.icons}>{icons}</View>}
        />
      ) : (
        <View style={s.tabs}>{title}</View>
      )}
      <View style={[s.content, { marginBottom: aboveBar }]}>{children}</View>
    </View>
  );
}

const Back = ({ onPress }: { onPress: () => void }) => (
  <Tap role="button" aria-label="返回" onPress={onPress} style={s.back}>
    <Img src="images/choose_song_back.png" width={24} height={24} style={s.clear} />
  </Tap>
);

/** Opens such a sheet over the room, or over another one. */
export const showSongSheet = <R,>(view: ReactNode) => showModalBottomSheetWithAlpha<R>(view, { full: true, dim: 0.3 });

const s = sheet({
  frame: {
    width: 375,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    overflow: 'hidden',
    backgroundColor: colors.blush,
  },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  clear: { backgroundColor: 'transparent' },
  tabs: { height: 56, alignItems: 'center', justifyContent: 'center' },
  back: { width: 48, height: 56, alignItems: 'center', justifyContent: 'center' },
  icons: { paddingRight: 16, flexDirection: 'row', gap: 12 },
  content: { flex: 1 },
});
