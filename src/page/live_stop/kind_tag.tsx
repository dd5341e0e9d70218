import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomInfo } from '#/model/room';

/** Names the kind of a private room that has ended, at the corner of its card. */
export const KindTag = ({ room: { kind } }: { room: RoomInfo }) => (
  <View style={s.tag}>
    <Img src={`images/private_${kind.hasPictures ? '' : 'voice_'}room_tag_gray_icon.png`} width={12} height={12} />
    <Txt size={12} weight={600} color={colors.white}>
      {kind.title}
    </Txt>
  </View>
);

const s = sheet({
  tag: {
    position: 'absolute',
    left: 0,
    top: 0,
    height: 26,
    paddingHorizontal: 12,
    borderTopLeftRadius: 20,
    borderBottomRightRadius: 12,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.glass,
  },
});
