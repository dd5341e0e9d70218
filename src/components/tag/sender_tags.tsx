import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors as palette } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import {
  ActivityTagImageItem,
  type ActivityTagItemBase,
  ActivityTagOverwriteType,
  ActivityTagTextItem,
  type Gradient,
} from '#/model/decoration';
import type { UserInfo } from '#/model/user';
import { OF_THE_HOUSE, UserFlag } from '#/model/user_flag';
import { argb, background } from './argb';
import { inline } from './inline';
import { NobleTagWidget, UserLevelTagWidget } from './user_tags';

/** The tags of a sender, before the text of a message in a room. */
export function SenderTags({ user }: { user: UserInfo }) {
  const { userFlag, levelInfo, nobleInfo, activityResource } = user;
  if (userFlag & OF_THE_HOUSE) {
    const name = userFlag & UserFlag.official ? 'live_official_tag' : 'live_admin_tag';
    return (
      <InText>
        <Img src={`images/${name}.png`} width={42} height={16} fit="fill" style={s.tag} />
      </InText>
    );
  }
  const { medal = [], dynamicTag = [], tag = [] } = activityResource?.resourceSet ?? {};
  const replaced = [...dynamicTag, ...tag].map(({ overwriteType }) => overwriteType);
  const worn = [...dynamicTag, ...tag].filter(isShown);
  const [guarded, lover] = [user.getGuardWhoTag(), user.getLoverTag()];
  return (
    <>
      <InText>
        <UserLevelTagWidget level={levelInfo?.level ?? 0} height={16} />
      </InText>
      {medal.map(({ url }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
        <InText key={i}>
          <Img src={url} height={16} style={s.tag} />
        </InText>
      ))}
      {!!nobleInfo?.noble && (
        <InText>
          <NobleTagWidget noble={nobleInfo} />
        </InText>
      )}
      {worn.map((item, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
        <ActivityTag key={i} item={item} />
      ))}
      {!!guarded && !replaced.includes(ActivityTagOverwriteType.Guard) && <Pill {...GUARD} text={guarded} />}
      {!!lover && !replaced.includes(ActivityTagOverwriteType.Lover) && <Pill {...LOVER} text={lover} />}
    </>
  );
}

/** Phones ignore the margins of a view within a text, but not those of its children. */
const InText = ({ children }: { children: ReactNode }) => <View style={inline}>{children}</View>;

/** A user's static activity tags, beside the name in a club's chat. */
export const ActivityTags = ({ user }: { user: UserInfo }) =>
  user.activityResource?.resourceSet?.tag
    .filter(hasContent)
    // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
    .map((item, i) => <ActivityTag key={i} item={item} />);

const hasContent = (item: ActivityTagItemBase) => !!(item instanceof ActivityTagImageItem ? item.url : item.text);

/** The gender and role of the viewer decide, not those of the sender. */
function isShown(item: ActivityTagItemBase): boolean {
  const viewer = Dadavav.instance.currentLogonUser;
  if (!viewer || !hasContent(item)) return false;
  const isForGender = item.gender === 0 || item.gender === viewer.gender;
  const isForRole = item.visible === 0 || (viewer.role === 1 && [3, viewer.gender].includes(item.visible));
  return isForGender && isForRole;
}

const ActivityTag = ({ item }: { item: ActivityTagItemBase }) =>
  item instanceof ActivityTagTextItem ? (
    <ActivityTextTag item={item} />
  ) : (
    <InText>
      <Img src={item.url} height={16} style={s.tag} />
    </InText>
  );

const ORANGE: Gradient = { colors: [0xfffc6e25, 0xfffea419], stops: [0, 1], begin: 4, end: 6 };
const ROSE: Gradient = { colors: [0xffff75ae, 0xffff4f90], stops: [0, 1], begin: 4, end: 6 };
const GUARD = { icon: 'images/live_room_guard_who.png', colors: ORANGE };
const LOVER = { icon: 'images/live_lover_flag.png', colors: ROSE };

/** A pill with the text of an activity. A wide icon sticks out on the left. */
function ActivityTextTag({ item }: { item: ActivityTagTextItem }) {
  const { decorationIcon, decorationIconWidth: width, borderThickness, borderColor, text, textColor } = item;
  return (
    <Pill
      icon={decorationIcon}
      iconWidth={width}
      colors={item.background ?? ORANGE}
      text={text}
      textColor={argb(textColor)}
      border={borderThickness > 0 ? { borderWidth: borderThickness, borderColor: argb(borderColor) } : undefined}
    />
  );
}

interface PillProps {
  icon?: string;
  iconWidth?: number;
  colors: Gradient;
  text: string;
  textColor?: string;
  border?: { borderWidth: number; borderColor: string };
}

function Pill({ icon, iconWidth = 16, colors, text, textColor = palette.white, border }: PillProps) {
  const beyond = Math.max(0, (iconWidth - 16) / 2);
  return (
    <InText>
      <View style={[s.pill, !icon && s.bare, { marginLeft: w(beyond) }, background(colors), border]}>
        {!!icon && (
          <View style={[s.place, { marginRight: w(2.5 + beyond) }]}>
            <Img src={icon} width={iconWidth} height={16} fit="fill" style={[s.icon, { left: w(-beyond) }]} />
          </View>
        )}
        <Txt size={10} weight={600} color={textColor} lines={1} style={s.word}>
          {text}
        </Txt>
      </View>
    </InText>
  );
}

const s = sheet({
  tag: { maxWidth: 110, marginRight: 2 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 16,
    maxWidth: 110,
    marginRight: 2,
    paddingRight: 4,
    borderRadius: 8,
  },
  bare: { paddingLeft: 5 },
  place: { width: 16, height: 16 },
  icon: { position: 'absolute', top: 0 },
  word: { flexShrink: 1, lineHeight: 14 },
});
