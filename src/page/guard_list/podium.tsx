import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { GiftRankUser } from '#/model/user_base';
import { GuardFace, isOwn, SelfTag } from './guard_face';
import type { Guards } from './guards';

/** In design units. `rim`: how much of the ring shows around the portrait; `name`: below the upper edge of the step. */
const PLACES = [
  { metal: 'first', left: 139, top: 29, width: 97, ring: 86, rim: 5.5, gap: 11, name: 6 },
  { metal: 'second', left: 45, top: 88, width: 89, ring: 64, rim: 4, gap: 6, name: 7 },
  { metal: 'third', left: 241, top: 98, width: 89, ring: 64, rim: 4, gap: 6, name: 7 },
] as const;

/** The first three guards, the best in the middle. */
export function Podium({ guards, canOpen }: { guards: Guards; canOpen: boolean }) {
  useRedraw(guards);
  return (
    <View style={s.podium}>
      {PLACES.map((place, i) => (
        <Place key={place.metal} place={place} guard={guards.podium[i]} isKnown={guards.isKnown} canOpen={canOpen} />
      ))}
    </View>
  );
}

interface PlaceProps {
  place: (typeof PLACES)[number];
  guard?: GiftRankUser;
  isKnown: boolean;
  canOpen: boolean;
}

function Place({ place, guard, isKnown, canOpen }: PlaceProps) {
  const { metal, left, top, width, ring, rim, gap, name } = place;
  const face = ring - 2 * rim;
  return (
    <View style={[s.place, { left: w(left), top: w(top), width: w(width) }]}>
      <View style={{ width: w(ring), height: w(ring), padding: w(rim), marginBottom: w(gap) }}>
        <Img src={`images/guard_${metal}_circle.png`} width={ring} height={ring} style={s.ring} />
        {guard ? (
          <GuardFace guard={guard} size={face} canOpen={canOpen} />
        ) : (
          <View style={[s.nobody, { width: w(face), height: w(face), borderRadius: w(face / 2) }]}>
            <Icon name="user-fill" size={face * 0.5} color={colors.white} />
          </View>
        )}
      </View>
      {metal === 'first' && <Img src="images/guard_crown.png" width={42} height={42} style={s.crown} />}
      <View>
        <Img src={`images/guard_${metal}_rank.png`} width={width} style={s.clear} />
        <View style={[s.words, { top: w(name) }]}>{guard ? <NameOf guard={guard} /> : isKnown && <Vacant />}</View>
      </View>
    </View>
  );
}

const Vacant = () => (
  <Txt size={14} weight={600} color={colors.pale}>
    虚位以待
  </Txt>
);

const NameOf = ({ guard }: { guard: GiftRankUser }) => (
  <>
    {guard.isSecret === 1 ? (
      <View style={s.hidden}>
        <Img src="images/hidden_guard_name_top.png" width={73} height={38} style={s.clear} />
        {isOwn(guard) && (
          <View style={s.self}>
            <SelfTag />
          </View>
        )}
      </View>
    ) : (
      <Txt size={14} weight={600} color={colors.white} lines={1}>
        {guard.nick}
      </Txt>
    )}
    <Txt size={14} weight={700} color={colors.white} style={s.diamonds}>
      {guard.diamond ?? 0}
    </Txt>
  </>
);

const s = sheet({
  podium: { height: 273, overflow: 'hidden' },
  place: { position: 'absolute', alignItems: 'center' },
  ring: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  nobody: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.dim },
  crown: { position: 'absolute', left: 60, top: -19, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  words: { position: 'absolute', left: 6, right: 6, alignItems: 'center', gap: 2 },
  hidden: { height: 18, justifyContent: 'center' },
  self: { position: 'absolute', right: -6, top: -13 },
  diamonds: { fontStyle: 'italic' },
});
