import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';

const PRETTY = 2;

interface UserUidInfoProps {
  user: UserInfo;
  size?: number;
  color?: string;
}

/** The public number of a user: the pretty number if there is one, or else the id. */
export function UserUidInfoWidget({ user, size = 12, color = colors.faint }: UserUidInfoProps) {
  const { niceNumber = 0, numberType, useStatus } = user.niceNumberData ?? {};
  if (niceNumber && useStatus && numberType === PRETTY) return <UserSearchUidInfoWidget niceNumber={niceNumber} />;
  return (
    <Txt size={size} color={color}>
      暖柚号：{user.id}
    </Txt>
  );
}

/** A pretty number. */
export const UserSearchUidInfoWidget = ({ niceNumber }: { niceNumber: number }) => (
  <View style={s.chip}>
    <Txt size={10} weight={600} color={colors.gold}>
      靓号
    </Txt>
    <Img src="images/uid_divider_point.png" width={3} height={3} style={s.point} />
    <Txt size={10} weight={600} color={colors.gold}>
      {niceNumber}
    </Txt>
  </View>
);

const s = sheet({
  chip: {
    height: 16,
    paddingHorizontal: 7,
    borderRadius: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.dusk,
  },
  point: { backgroundColor: 'transparent' },
});
