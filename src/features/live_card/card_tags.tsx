import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { hostTagOf, kindTagOf } from './card_rules';

/** Of what kind a room is, or what is special about it today. */
export function KindTagWidget({ room }: { room: RoomInfo }) {
  const tag = kindTagOf(room);
  if (!tag) return null;
  return (
    <View>
      <Img src={tag.picture} width={tag.width} height={20} />
      {tag.text && (
        <Txt size={12} color={colors.white} style={s.kind}>
          {tag.text}
        </Txt>
      )}
    </View>
  );
}

/** A host's place in last week's ranks, or that the host is new. */
export function HostTagWidget({ host }: { host: UserInfo }) {
  const tag = hostTagOf(host);
  if (!tag) return null;
  return (
    <View style={[s.host, { backgroundColor: tag.color }, tag.picture ? s.ranked : undefined]}>
      {tag.picture && <Img src={tag.picture} width={12} height={12} />}
      <Txt size={10} weight={500} color={colors.white} style={s.hostText}>
        {tag.text}
      </Txt>
    </View>
  );
}

const s = {
  ...sheet({
    kind: { position: 'absolute', left: 25, top: 0, lineHeight: 20 },
    host: {
      height: 13,
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      paddingHorizontal: 5,
      borderRadius: 7,
    },
    ranked: { gap: 3, paddingLeft: 0.5 },
  }),
  hostText: { lineHeight: w(13) },
};
