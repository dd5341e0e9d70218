import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Pages, type PagesHandle } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { trackVisitorsClick, trackVisitorsShow } from '#/control/track/track_visitors';
import { VisitorNewNormalListItem } from './visitor_row';
import { beginsDay, type VisitorOrder, Visitors } from './visits';

const ORDERS: [order: VisitorOrder, name: string][] = [
  ['time', '访问时间'],
  ['num', '访问次数'],
  ['home', '同城访问'],
];

/** For users with a portrait: all visitors, in one of three orders. */
export function VisitorNewHasAvatarPage() {
  const pages = useRef<PagesHandle>(null);
  const [chosen, setChosen] = useState<VisitorOrder>('time');
  useEffect(() => trackVisitorsShow.time(), []);
  return (
    <>
      <View role="tablist" style={s.orders}>
        {ORDERS.map(([order, name], i) => {
          const isChosen = order === chosen;
          const choose = () => {
            pages.current?.jumpTo(i);
            if (!isChosen) trackVisitorsShow[order]();
            setChosen(order);
            trackVisitorsClick[order]();
          };
          return (
            <Tap
              key={order}
              sinks
              role="tab"
              hitSlop={6}
              aria-selected={isChosen}
              onPress={choose}
              style={[s.order, isChosen && s.chosen]}
            >
              <Txt size={14} weight={isChosen ? 500 : 400} color={isChosen ? colors.accent : colors.ink}>
                {name}
              </Txt>
            </Tap>
          );
        })}
      </View>
      <Pages ref={pages} locked>
        {ORDERS.map(([order]) => (
          <VisitorNewHasAvatarItemPage key={order} order={order} />
        ))}
      </Pages>
    </>
  );
}

function VisitorNewHasAvatarItemPage({ order }: { order: VisitorOrder }) {
  const list = useModel(() => new Visitors(order));
  const { rows } = list;
  const firstFromElsewhere = order === 'home' ? rows.find(({ isSameCity }) => !isSameCity) : undefined;
  return (
    <RowsView
      list={list}
      nobody="暂无数据"
      row={(user, i) => (
        <VisitorNewNormalListItem
          userInfo={user}
          isDisplayTime={order !== 'num' && beginsDay(user, rows[i - 1])}
          isDisplayNotSameCity={user === firstFromElsewhere}
          isHideTime={order === 'num'}
        />
      )}
    />
  );
}

const s = sheet({
  orders: {
    height: 56,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  order: {
    width: 104,
    height: 32,
    borderRadius: 16,
    backgroundColor: colors.ground,
    alignItems: 'center',
    justifyContent: 'center',
  },
  chosen: { backgroundColor: colors.blush },
});
