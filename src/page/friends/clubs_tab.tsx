/*
 * Switches between the user's own clubs and the followed ones with two pills above the lists. A
 * list is first rendered when its pill is first chosen; after that it stays mounted and is only
 * hidden by style, so going back to it needs no new model. Each list component makes its own model
 * and draws its clubs with BlindDateBarItem.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Shown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { click } from '#/control/track/event';
import { FollowedClubs, MyClubs } from '#/features/clubs/club_lists';
import { BlindDateBarItem } from '#/features/clubs/club_row';
import type { Group } from '#/model/group';

/**
 * Pills and lists are both drawn from this array, so current and seen hold positions in it. The
 * titles also serve as React keys and must differ.
 */
const lists = [
  { title: '我的', track: click('group_mine_click'), List: BlindDateBarMyListPage },
  { title: '关注', track: click('group_follow_click'), List: BlindDateBarAttentionListPage },
];

/** The clubs of the friends page. */
export function BlindDatePageView() {
  const [current, setCurrent] = useState(0);
  // Positions of the lists opened so far. It starts with 0, so the first list renders at once, and
  // it only grows: choosing 1 gives [0, 1], and going back to 0 leaves it as it is.
  const [seen, setSeen] = useState<readonly number[]>([0]);
  const choose = (at: number) => {
    setCurrent(at);
    if (!seen.includes(at)) setSeen([...seen, at]);
    lists[at]?.track();
  };
  return (
    <View style={s.page}>
      <View style={s.pills}>
        {lists.map(({ title }, at) => (
          <Tap
            key={title}
            role="tab"
            aria-selected={at === current}
            onPress={() => choose(at)}
            style={[s.pill, at === current && s.chosen]}
          >
            <Txt size={14} weight={500} color={at === current ? colors.accent : colors.faint}>
              {title}
            </Txt>
          </Tap>
        ))}
      </View>
      {lists.map(
        ({ title, List }, at) =>
          seen.includes(at) && (
            <View key={title} style={[s.page, at !== current && s.away]} aria-hidden={at !== current}>
              <Shown when={at === current}>
                <List />
              </Shown>
            </View>
          ),
      )}
    </View>
  );
}

const HEADING = '相亲吧推荐';

/**
 * One array carries both groups, so a row's position tells its kind. With 3 own clubs, rows 0 to 2
 * are the user's, row 3 is the heading string and rows from 4 on are recommended and get the join
 * button. Without recommendations the heading is left out too.
 */
function BlindDateBarMyListPage() {
  const clubs = useModel(() => new MyClubs());
  const { mine, recommended } = clubs;
  return (
    <RowsView<Group | string>
      list={clubs}
      data={recommended.length ? [...mine, HEADING, ...recommended] : mine}
      nobody="暂无数据"
      row={(row, at) =>
        typeof row === 'string' ? (
          <Txt size={16} weight={600} color={colors.ink} style={s.heading}>
            {row}
          </Txt>
        ) : (
          <BlindDateBarItem
            club={row}
            listKind={at < mine.length ? 'my_group' : 'recommend_group'}
            showJoinBtn={at >= mine.length}
            fromPage="all"
            fromContact="friend_group"
          />
        )
      }
    />
  );
}

function BlindDateBarAttentionListPage() {
  const clubs = useModel(() => new FollowedClubs());
  return (
    <RowsView
      list={clubs}
      nobody="暂无数据"
      row={(club) => (
        <BlindDateBarItem
          club={club}
          listKind="recommend_group"
          showJoinBtn
          fromPage="attention"
          fromContact="friend_group"
        />
      )}
    />
  );
}

const s = sheet({
  page: { flex: 1 },
  away: { display: 'none' },
  pills: { flexDirection: 'row', gap: 15, paddingHorizontal: 16, paddingVertical: 10 },
  pill: {
    height: 28,
    paddingHorizontal: 16,
    borderRadius: 14,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  chosen: { backgroundColor: colors.blush },
  heading: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 4 },
});
