import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { AreaTagWidget, HostRoleLevelTag, UserLevelTagWidget } from '#/components/tag/user_tags';
import { Gender } from '#/model/gender';
import { getProvince } from '#/utils/user_texts';
import { UserAvatar } from './user_avatar';

interface FramedPersonProps extends Pick<ComponentProps<typeof UserAvatar>, 'user' | 'jumpToSpecialFunc'> {
  /** Below the tags. */
  children?: ReactNode;
}

/** Who a row of a list is about: portrait, name, province and ranks. The colour around the portrait tells the gender. */
export function FramedPerson({ user, jumpToSpecialFunc, children }: FramedPersonProps) {
  const level = user.levelInfo?.level ?? 0;
  return (
    <>
      <View style={s.face}>
        <UserAvatar
          user={user}
          size={44}
          showUserTag={false}
          showOnliveText={false}
          fromPage="auction_shared_recent"
          jumpToSpecialFunc={jumpToSpecialFunc}
        />
        <Img
          src={`images/auction_select_${user.gender === Gender.female ? 'female' : 'male'}.png`}
          width={50}
          height={50}
          style={s.frame}
        />
      </View>
      <View style={s.about}>
        <Txt size={16} weight={500} color={colors.ink} lines={1}>
          {user.nick}
        </Txt>
        <View style={s.tags}>
          <AreaTagWidget text={getProvince(user.location)} height={16} />
          {level > 0 && <UserLevelTagWidget level={level} height={16} />}
          <HostRoleLevelTag user={user} />
        </View>
        {children}
      </View>
    </>
  );
}

const s = sheet({
  face: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  frame: { position: 'absolute', backgroundColor: 'transparent', pointerEvents: 'none' },
  about: { flex: 1, gap: 6 },
  tags: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
