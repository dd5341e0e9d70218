/*
 * Shows the clubs of a person as a heading over a grid of tiles, and reports to maidianApi when
 * they appear and when one is tapped. The caller hands over the list; an empty one draws nothing
 * at all.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { Group } from '#/model/group';
import type { UserInfo } from '#/model/user';
import { whoOf } from './profile_texts';
import { Section } from './section';

/**
 * With six clubs all are on view and the heading leads nowhere. A seventh isn't drawn, but makes
 * the heading a way to the full list.
 */
const MOST = 6;

/** The clubs that the person has joined: six of them, and the way to all. */
export function Clubs({ user, clubs }: { user: UserInfo; clubs: readonly Group[] }) {
  // The effect hangs on this boolean and not on the list, so another list that also has clubs
  // isn't reported again. It has to stand before the early return, because React needs the same
  // hooks in each render.
  const isShown = clubs.length > 0;
  useEffect(() => {
    if (isShown) maidianApi.upload('userprofilev2-qunzubaoguang', 'click');
  }, [isShown]);
  if (!isShown) return null;
  const title = `${whoOf(user)}加入的相亲吧`;
  const hasMore = clubs.length > MOST;
  const openAll = () => void nav.push('/mine_all_blind_bar_page', { titleStr: title, userId: user.id });
  return (
    <View>
      <Section title={title} more={hasMore && '全部'} onPress={hasMore ? openAll : undefined} />
      <View style={s.clubs}>
        {clubs.slice(0, MOST).map((club) => (
          <Tap key={club.gid} role="button" onPress={() => open(club)} style={s.club}>
            <Img
              src={club.portrait || club.owner?.portrait}
              width={36}
              height={36}
              radius={18}
              placeholder="images/avatar_default.png"
            />
            <Txt size={14} color={colors.ink} lines={2} style={s.name}>
              {club.gname}
            </Txt>
          </Tap>
        ))}
      </View>
    </View>
  );
}

function open(club: Group) {
  maidianApi.upload('userprofilev2-qunzubaoclick', 'click');
  void nav.push('/corner/index', { target_group: club });
}

/**
 * Two tiles of 167 and a gap of 9 make 343, just what the padding of 16 on both sides leaves of a
 * width of 375. Anything wider would put each tile on a row of its own.
 */
const s = sheet({
  clubs: { paddingHorizontal: 16, paddingBottom: 12, flexDirection: 'row', flexWrap: 'wrap', gap: 9 },
  club: {
    width: 167,
    height: 60,
    paddingHorizontal: 12,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 9,
    backgroundColor: colors.ground,
  },
  name: { flex: 1, lineHeight: 18 },
});
