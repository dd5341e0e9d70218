import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { Gender } from '#/model/gender';
import type { RoomController } from '../room_controller';

/** The two windows for guests are one design. */
export interface SeatDesign {
  gender: Gender.female | Gender.male;
  width: number;
  height: number;
  ground: string;
  placeholder: string;
  /** Of the box with which the host invites and others apply. */
  box: { left: number; top: number };
  /** Said to those for whom the seat isn't. */
  label: string;
}

export const FEMALE: SeatDesign = {
  gender: Gender.female,
  width: 184,
  height: 357,
  ground: 'images/live_room_big_bg.png',
  placeholder: 'images/live_room_female_place_holder.png',
  box: { left: 39, top: 166 },
  label: '女嘉宾专属位',
};
export const MALE: SeatDesign = {
  gender: Gender.male,
  width: 176,
  height: 176,
  ground: 'images/live_room_small_bg.png',
  placeholder: 'images/live_room_male_place_holder.png',
  box: { left: 34, top: 74 },
  label: '男嘉宾专属位',
};

/** What the page of a kind of room shows where a guest could sit. */
export interface EmptySeatProps {
  room: RoomController;
  design: SeatDesign;
}

interface EmptySeatViewProps {
  design: SeatDesign;
  /** In place of the picture. */
  isDark: boolean;
  onPress?: () => unknown;
  /** What the user can do with the seat; without it, the window says for whom it is. */
  offer?: ReactNode;
  /** Under the offer. */
  children?: ReactNode;
}

/** The look of a guest's window while the seat is empty. */
export function EmptySeatView({ design, isDark, onPress, offer, children }: EmptySeatViewProps) {
  const { ground, placeholder, box, label } = design;
  return (
    <Tap sinks guard disabled={!onPress} role="button" aria-label={label} onPress={onPress} style={s.over}>
      {isDark ? <View style={[s.over, s.dark]} /> : <Img src={ground} fit="fill" style={s.over} />}
      <Img src={placeholder} fit="fill" style={s.over} />
      {children}
      {offer ? (
        <Layer {...box}>{offer}</Layer>
      ) : (
        <Layer left={0} right={0} bottom={10}>
          <Txt size={10} color={colors.dim} style={s.label}>
            {label}
          </Txt>
        </Layer>
      )}
    </Tap>
  );
}

interface SeatOfferProps extends Acting {
  icon?: string;
  text: string;
  price?: string;
}

export const SeatOfferBox = ({ icon, text, price, ...acting }: SeatOfferProps) => (
  <View style={s.box}>
    <ActWords {...acting} style={s.offer}>
      {icon && <Img src={icon} width={18} height={17} style={s.clear} />}
      <View style={s.words}>
        <Txt size={14} color={colors.white}>
          {text}
        </Txt>
        {price && (
          <Txt size={10} color={colors.white}>
            {price}
          </Txt>
        )}
      </View>
    </ActWords>
  </View>
);

const s = sheet({
  over: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  clear: { backgroundColor: 'transparent' },
  dark: { backgroundColor: colors.shade },
  box: {
    width: 111,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  offer: { gap: 7.5 },
  words: { alignItems: 'center' },
  label: { textAlign: 'center' },
});
