import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { jumpUtil } from '#/components/open_person';
import type { UserInfo } from '#/model/user';

/** Two rows of eight. */
const MOST = 16;

/** Who likes a moment. */
export function LikesStrip({ users }: { users: readonly (UserInfo | undefined)[] }) {
  const shown = users.filter((user) => !!user).slice(0, MOST);
  if (!shown.length) return <View style={s.line} />;
  return (
    <View style={s.strip}>
      <View style={s.tip} />
      <View style={s.box}>
        {shown.map((user) => (
          <Tap
            key={user.id}
            guard
            role="link"
            aria-label={user.nick}
            onPress={() =>
              void jumpUtil.jumpToUserDataPage(user.id, { fromPage: 'dynamic_detail', enter: 'feed_feature' })
            }
          >
            <Img src={user.portrait} width={37} height={37} radius={18.5} placeholder="images/avatar_default.png" />
          </Tap>
        ))}
      </View>
    </View>
  );
}

const s = sheet({
  line: { height: 0.5, backgroundColor: colors.line },
  strip: { paddingHorizontal: 12, paddingTop: 8, paddingBottom: 15 },
  /** An arrow to the heart above. */
  tip: {
    position: 'absolute',
    left: 27,
    top: 3.5,
    width: 10,
    height: 10,
    borderRadius: 2,
    backgroundColor: colors.ground,
    transform: [{ rotate: '45deg' }],
  },
  /** Eight portraits fill a row exactly. The narrower padding on the right leaves room for rounding. */
  box: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 5,
    padding: 10,
    paddingRight: 9,
    borderRadius: 8,
    backgroundColor: colors.ground,
  },
});
