import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { getAge, getProvince } from '#/utils/user_texts';
import { COVER, coverOf, type Face, faceOf, seatedIn } from './card_rules';
import { SeatRow } from './seat_row';

/** The face of a room for three: one of its people. */
export function PersonFace({ room }: { room: RoomInfo }) {
  const { person, state } = faceOf(room, Dadavav.instance.currentLogonUser?.gender);
  return (
    <>
      <Cover room={room} />
      <Gradient colors={gradients.shade} direction="down" style={s.below}>
        {person && (
          <Txt size={16} weight={600} color={colors.white} lines={1}>
            {getAge(person.age)} · {getProvince(person.location)}
          </Txt>
        )}
        <View style={s.line}>
          <Txt size={12} color={colors.white} lines={1} style={s.nick}>
            {person?.nick}
          </Txt>
          <LiveMark room={room} state={state} />
        </View>
      </Gradient>
    </>
  );
}

/** The face of a room for many: the room's picture, and its guests. */
export function SeatsFace({ room }: { room: RoomInfo }) {
  const guests = seatedIn(room, 10);
  return (
    <>
      <Cover room={room} />
      <Gradient colors={gradients.shade} direction="down" style={s.below}>
        <View style={s.line}>
          <SeatRow guests={guests} size={28} step={16} />
          {guests.length === 0 && <LiveMark room={room} />}
        </View>
      </Gradient>
    </>
  );
}

function Cover({ room }: { room: RoomInfo }) {
  const picture = coverOf(room, Dadavav.instance.currentLogonUser?.gender);
  return <Img src={picture} width={COVER} height={COVER} placeholder="images/avatar_default.png" style={s.cover} />;
}

/** The moving mark of a running room, with `state` in words if there is one. */
function LiveMark({ room, state }: { room: RoomInfo } & Pick<Face, 'state'>) {
  const movie = <Svga src={`images/${room.kind.hasPictures ? 'live_white' : 'seven_live'}.svga`} style={s.live} />;
  if (!state) return movie;
  return (
    <Gradient colors={MARKS[state]} style={s.mark}>
      {movie}
      <Txt size={10} weight={500} color={colors.white}>
        {state}
      </Txt>
    </Gradient>
  );
}

const MARKS = { 相亲中: gradients.accent, 虚位以待: gradients.blue };

const s = sheet({
  cover: { width: '100%', height: '100%' },
  below: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 78,
    justifyContent: 'flex-end',
    paddingHorizontal: 9,
    paddingBottom: 8,
  },
  line: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between', gap: 6 },
  nick: { flex: 1, lineHeight: 18 },
  mark: {
    height: 18,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingLeft: 4,
    paddingRight: 7,
    borderRadius: 9,
  },
  live: { width: 15, height: 15 },
});
