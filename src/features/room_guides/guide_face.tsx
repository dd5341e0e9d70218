import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { jumpUtil } from '#/components/open_person';
import { HostRoleLevelTag } from '#/components/tag/user_tags';
import type { UserInfo } from '#/model/user';

interface GuideFaceProps {
  user: UserInfo;
  /** In design units, without its white ring. */
  size: number;
  /** Called before the user's page opens. */
  onTap: () => void;
  /** The guide stays open under the user's page. */
  stays?: boolean;
}

/** The portrait of the user whom a guide is about. A tap opens the user's page. */
export function GuideFace({ user, size, onTap, stays }: GuideFaceProps) {
  const route = useRoute();
  const open = () => {
    onTap();
    if (!stays) route.close();
    void jumpUtil.jumpToUserDataPage(user, { enter: 'room_card' });
  };
  return (
    <View style={s.whole}>
      <Tap guard aria-label={`${user.nick}的主页`} onPress={open} style={[s.ring, { borderRadius: w(size / 2 + 2) }]}>
        <Img src={user.portrait} width={size} height={size} radius={size / 2} placeholder="images/avatar_default.png" />
      </Tap>
      <View style={s.role}>
        <HostRoleLevelTag user={user} />
      </View>
    </View>
  );
}

const s = sheet({
  whole: { alignItems: 'center' },
  ring: { padding: 2, backgroundColor: colors.card },
  role: { position: 'absolute', bottom: -5, pointerEvents: 'none' },
});
