import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { numerals } from '#/base/numerals';
import { sheet, w } from '#/base/screen';
import { colors, tags } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { NobleManager } from '#/control/noble_manager';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import type { UserNobleInfo } from '#/model/user_details';
import { getAgeWithoutUnit, getProvince } from '#/utils/user_texts';

// The tags beside a nickname. Each draws nothing if it has nothing to show, so rows can place all of them. Heights are
// design units.

const MAN = { icon: 'gender-male-bold', look: tags.man } as const;
const WOMAN = { icon: 'gender-female-bold', look: tags.woman } as const;

interface SexAgeTagProps {
  age?: number;
  gender?: Gender;
  height: number;
  /** In place of "保密" where the age is missing. */
  secret?: string;
}

/** Gender and age. Users of unknown gender get the look of women. */
export function SexAgeTagWidget({ age, gender, height, secret }: SexAgeTagProps) {
  const { icon, look } = gender === Gender.male ? MAN : WOMAN;
  const words = (age === undefined && secret) || getAgeWithoutUnit(age);
  return (
    <Pill text={words} color={look.ground} ink={look.ink} height={height} style={s.sexAge}>
      <Icon name={icon} size={9} color={look.ink} />
    </Pill>
  );
}

/** The gender without the age; nothing while it is unknown. */
export function GenderTag({ gender, width = 16 }: { gender?: Gender; width?: number }) {
  if (!gender) return null;
  const { icon, look } = gender === Gender.male ? MAN : WOMAN;
  return (
    <View style={[s.gender, { width: w(width), backgroundColor: look.ground }]}>
      <Icon name={icon} size={10} color={look.ink} />
    </View>
  );
}

/** The province of a place. */
export const AreaTagWidget = ({ text, height }: { text?: string; height: number }) =>
  text ? (
    <Pill text={getProvince(text)} color={tags.plain.ground} ink={tags.plain.ink} height={height} style={s.before} />
  ) : null;

/** Any text in the look of a place. */
export const AreaTagWithCustomizeWidget = ({ text, height }: { text?: string; height: number }) => (
  <Pill text={text} color={tags.plain.ground} ink={tags.plain.ink} height={height} style={s.customized} />
);

export const GeneralTag = ({ text, color }: { text?: string; color: string }) =>
  text ? <Pill text={text} size={8} weight={600} color={color} height={14} /> : null;

export const VipTagWidget = () => <Img src="images/vip_tag.png" width={30} height={16} fit="fill" />;

export function UserLevelTagWidget({ level, height }: { level: number; height: number }) {
  const band = bandOf(level);
  return (
    <View style={[s.before, s.level, { width: w(level > 99 ? 40 : 34), height: w(height) }]}>
      <Img src={`images/level_tag_bg_${band}.png`} fit="fill" style={s.whole} />
      <Img src={`images/level_tag_icon_${band}.png`} width={12.5} height={12.5} />
      <Txt size={12} color={colors.white} style={s.number}>
        {level}
      </Txt>
    </View>
  );
}

const BANDS = [
  [80, '80'],
  [60, '60_79'],
  [40, '40_59'],
  [25, '25_39'],
  [10, '10_24'],
] as const;

/** The part of the file names that tells the band. */
const bandOf = (level: number) => BANDS.find(([least]) => level >= least)?.[1] ?? '1_9';

export function NobleTagWidget({ noble }: { noble?: UserNobleInfo }) {
  const picture = NobleManager.pictureOf('noble_tag', noble?.noble);
  return picture ? <Img src={picture} height={16} style={s.before} /> : null;
}

/** A badge for a checked face, and a higher one if the real name was checked too. The name alone brings none. */
export function RealNameCertTagWidget({ isRealName, isRealPerson }: { isRealName: boolean; isRealPerson: boolean }) {
  if (!isRealPerson) return null;
  const name = isRealName ? 'user_message_high_tips' : 'user_message_base_tips';
  return <Img src={`images/${name}.png`} width={62} height={16} fit="contain" style={s.certified} />;
}

/** The level of a matchmaker. */
export function HostRoleLevelTag({ user }: { user: UserInfo }) {
  if (!user.role) return null;
  return <Img src={hostTagOf(user)} width={64} height={16} fit="fill" />;
}

function hostTagOf({ roleLevel, gender }: UserInfo): string {
  const rank = ['normal', 'high', 'top'][roleLevel];
  const sex = gender === Gender.female || !rank ? 'femal' : 'male';
  return `images/mine_${rank ?? 'normal'}_${sex}.png`;
}

/** Marks a close friend. */
export const CommonMiFriendTag = () => <Img src="images/mi_friend_card_tag.png" height={14} />;

interface PillProps {
  text?: string;
  size?: number;
  weight?: 600;
  color: string;
  /** Colour of the text. */
  ink?: string;
  height: number;
  style?: ViewStyle;
  /** Before the text. */
  children?: ReactNode;
}

function Pill({ text, size = 10, weight, color, ink = colors.white, height, style, children }: PillProps) {
  return (
    <View style={[s.pill, { height: w(height), backgroundColor: color }, style]}>
      {children}
      <Txt size={size} weight={weight} color={ink} lines={1} style={{ lineHeight: w(height) }}>
        {text}
      </Txt>
    </View>
  );
}

const s = sheet({
  gender: { height: 16, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 6,
    borderRadius: 50,
  },
  before: { marginRight: 4 },
  sexAge: { gap: 2, paddingLeft: 4, marginRight: 4 },
  customized: { maxWidth: 160, marginLeft: 4 },
  certified: { marginLeft: 5 },
  level: { flexDirection: 'row', alignItems: 'center', paddingLeft: 2, paddingRight: 2.5 },
  whole: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  number: { flex: 1, marginBottom: 1, textAlign: 'center', fontFamily: numerals },
});
