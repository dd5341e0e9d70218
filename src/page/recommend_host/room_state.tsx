import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';

/** Stands at the end of a row: what a tap does, or that the room has closed. */
export const RoomState = ({ words }: { words?: string }) =>
  words ? (
    <View style={s.open}>
      <Txt size={14} weight={500} color={colors.accent}>
        {words}
      </Txt>
      <Svga src="images/live_red.svga" style={s.wave} />
    </View>
  ) : (
    <Txt size={14} color={colors.faint}>
      房间已关闭
    </Txt>
  );

const s = sheet({
  open: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  wave: { width: 18, height: 18 },
});
