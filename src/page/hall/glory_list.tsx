import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, metals, shadows } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ConfigUrlTool } from '#/model/config_url_tool';
import type { UserBase } from '#/model/user_base';
import type { GloryRanks } from './glory_ranks';

const TITLES = ['潜力榜', '新星榜', '魅力榜'];

/** The week's ranks of presents, one at a time. */
export function GloryListWidget({ ranks }: { ranks: GloryRanks }) {
  useRedraw(ranks);
  const { levels, period } = ranks;
  if (!levels) return null;
  return (
    <Carousel vertical everyMs={3000} loop style={s.band}>
      {levels.map((users, level) => (
        <Tap key={TITLES[level]} sinks guard role="button" onPress={() => openRank(level)} style={s.rank}>
          <Img src="images/weekly_gift_rank_icon.png" width={35} height={35} />
          <View style={s.words}>
            <Txt size={16} weight={600} color={colors.bronze}>
              {TITLES[level]}
            </Txt>
            {!!period && (
              <Txt size={12} color={colors.muted} lines={1}>
                {period}
              </Txt>
            )}
          </View>
          <View style={s.best}>
            {users.slice(0, 3).map((user, place) => (
              <Best key={user.uid} user={user} place={place} />
            ))}
          </View>
        </Tap>
      ))}
    </Carousel>
  );
}

const Best = ({ user, place }: { user: UserBase; place: number }) => (
  <View>
    <Img
      src={user.portrait}
      width={33}
      height={33}
      radius={16.5}
      placeholder="images/avatar_default.png"
      style={[s.portrait, { borderColor: metals[place] }]}
    />
    {place === 0 && <Img src="images/weekly_gift_crown.png" width={16} height={16} style={s.crown} />}
  </View>
);

function openRank(level: number) {
  const query = { level_type: level, day_type: 1, half_screen: 'true' };
  void nav.push('/charm_h5_rank_list_new', {
    url: ConfigUrlTool.serviceUrl('/innerapp-2020/rank-list/index.html', query),
  });
}

const s = sheet({
  band: { height: 62, marginHorizontal: 12, marginBottom: 10, borderRadius: 16, boxShadow: shadows.card },
  rank: {
    height: 62,
    paddingHorizontal: 12,
    gap: 8,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 16,
    backgroundColor: colors.card,
  },
  words: { flex: 1, gap: 2 },
  best: { flexDirection: 'row', gap: 6 },
  portrait: { borderWidth: 1.5 },
  crown: { position: 'absolute', left: -4, top: -6, backgroundColor: 'transparent' },
});
