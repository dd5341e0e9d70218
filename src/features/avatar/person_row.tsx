import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RealNameCertTagWidget } from '#/components/tag/user_tags';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { UserAvatar } from './user_avatar';

interface PersonRowProps {
  user: UserInfo;
  /** Options of the portrait. */
  avatar: Omit<ComponentProps<typeof UserAvatar>, 'user' | 'size'>;
  about?: string;
  nickColor?: string;
  /** A third line. */
  below?: ReactNode;
  /** At the right end. */
  children?: ReactNode;
  /** Without it only the portrait can be tapped. */
  onPress?: () => void;
}

/** A person in a list: portrait, name, certification badge and a line of facts. */
export const PersonRow = ({
  user,
  avatar,
  about,
  nickColor = colors.ink,
  below,
  children,
  onPress,
}: PersonRowProps) => (
  <Tap role={onPress && 'button'} disabled={!onPress} onPress={onPress} style={s.row}>
    <UserAvatar user={user} size={56} showOnliveText={false} {...avatar} />
    <View style={s.about}>
      <View style={s.line}>
        <Txt size={16} weight={600} color={nickColor} lines={1} style={s.nick}>
          {user.nick}
        </Txt>
        <RealNameCertTagWidget
          isRealName={!!(user.userFlag & UserFlag.realName)}
          isRealPerson={user.faceInfo?.reality === 1}
        />
      </View>
      {about && (
        <Txt size={12} color={colors.faint} lines={1}>
          {about}
        </Txt>
      )}
      {below}
    </View>
    {children}
  </Tap>
);

/** Labels that the server gives a person. */
export const LabelChips = ({ labels }: { labels: readonly string[] }) => (
  <View style={s.line}>
    {labels.filter(Boolean).map((label) => (
      <LabelChip key={label} text={label} />
    ))}
  </View>
);

export const LabelChip = ({ text }: { text: string }) => (
  <View style={s.chip}>
    <Txt size={10} color={colors.faint} lines={1}>
      {text}
    </Txt>
  </View>
);

const s = sheet({
  row: {
    minHeight: 88,
    paddingHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
  },
  about: { flex: 1, gap: 5 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, overflow: 'hidden' },
  nick: { flexShrink: 1 },
  chip: {
    height: 16,
    paddingHorizontal: 6,
    borderRadius: 8,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
});
