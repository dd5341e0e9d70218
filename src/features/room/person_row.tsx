import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import type { UserInfo } from '#/model/user';
import { getNameColor } from '#/utils/user_texts';

interface PersonRowProps {
  user: Pick<UserInfo, 'nick' | 'portrait'> & Partial<UserInfo>;
  /** In place of age and home. */
  about?: string;
  onPress?: () => void;
  /** Beside the name. */
  mark?: ReactNode;
  /** In place of the home, beside the age. */
  tag?: ReactNode;
  /** Left of the portrait. */
  before?: ReactNode;
  /** In place of the portrait. */
  face?: ReactNode;
  /** Buttons. */
  children?: ReactNode;
}

/** A user in the lists of a room. */
export function PersonRow({ user, about, mark, tag, before, face, onPress, children }: PersonRowProps) {
  const row = (
    <>
      {before}
      {face ?? <Img src={user.portrait} width={46} height={46} radius={23} placeholder="images/avatar_default.png" />}
      <View style={s.about}>
        <View style={s.name}>
          <Txt size={16} weight={500} color={getNameColor(user)} lines={1} style={s.nick}>
            {user.nick}
          </Txt>
          {mark}
        </View>
        {about === undefined && (
          <View style={s.tags}>
            <SexAgeTagWidget age={user.age} gender={user.gender} height={13} />
            {tag ?? <AreaTagWidget text={user.location} height={13} />}
          </View>
        )}
        {!!about && (
          <Txt size={12} color={colors.faint}>
            {about}
          </Txt>
        )}
      </View>
      {children}
    </>
  );
  if (!onPress) return <View style={s.row}>{row}</View>;
  return (
    <Tap onPress={onPress} style={s.row}>
      {row}
    </Tap>
  );
}

const s = sheet({
  row: { height: 68, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  about: { flex: 1, gap: 5 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nick: { flexShrink: 1 },
  tags: { flexDirection: 'row', alignItems: 'center' },
});
