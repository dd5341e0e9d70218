import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { hostTitleOf } from './card_rules';
import { HostTagWidget } from './card_tags';

/** Under a card's picture: who leads the room. Some rooms go by a name of their own. */
export function HostRow({ room, host }: { room: RoomInfo; host: UserInfo }) {
  const { kind, showRoomPic, showRoomName } = room;
  return (
    <View style={s.row}>
      <Img
        src={kind.hasOwnName ? showRoomPic : host.portrait}
        width={28}
        height={28}
        radius={14}
        placeholder="images/avatar_default.png"
      />
      <View style={s.words}>
        <Txt size={14} weight={500} color={colors.ink} lines={1}>
          {kind.hasOwnName ? showRoomName : hostTitleOf(host)}
        </Txt>
        <HostTagWidget host={host} />
      </View>
    </View>
  );
}

const s = sheet({
  row: { height: 46, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 9 },
  words: { flex: 1, gap: 1.5 },
});
