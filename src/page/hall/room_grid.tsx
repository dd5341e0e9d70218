import { type ReactNode, useReducer, useRef } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { Txt } from '#/base/views/txt';
import { RowsView } from '#/components/rows_view';
import { type ListKey, LiveCard } from '#/features/live_card/live_card';
import type { DatingTagModel } from '#/model/dating_hall';
import type { Place, RoomList } from './room_list';

interface RoomGridProps {
  list: RoomList;
  listKey: ListKey;
  tagModel?: DatingTagModel;
  header?: ReactNode;
  /** What stands below a row of cards, by its number and that of the last row. */
  below?: (row: number, last: number) => ReactNode;
  /** Other rooms, below the end of the list. */
  recommended?: readonly Place[];
  /** The text for an empty list; `hint` is a second, smaller line. */
  nobody: string;
  hint?: string;
  picture?: string;
  /** Stands below these words. */
  children?: ReactNode;
  /** The space above them. */
  top?: number;
  /** Whether the list shows its end mark. By default it does from the fifth room on. */
  noMore?: boolean;
}

/** A pair of rooms, given by its first, or one of the texts between them. */
type Line = Place | 'nobody' | 'recommended';

/** The cards of a list of rooms, two in a row. */
export function RoomGrid(props: RoomGridProps) {
  const { list, listKey, tagModel, header, below, recommended = [], children, ...words } = props;
  const { rows: own } = list;
  const ownLines = firstOfPairs(own);
  const lines: Line[] = [...ownLines];
  if (recommended.length) {
    if (list.isKnown && !own.length) lines.push('nobody');
    lines.push('recommended', ...firstOfPairs(recommended));
  }
  /** The first rooms of the rows that have come into sight. */
  const seen = useRef(new WeakSet<Place>()).current;
  const [, redraw] = useReducer((times: number) => times + 1, 0);
  const pairFrom = (first: Place, places: readonly Place[]) => {
    const start = places.indexOf(first);
    return (
      <View style={s.row}>
        {places.slice(start, start + 2).map(({ room }, column) => (
          <View key={room.roomId} style={s.cell}>
            <LiveCard
              roomInfo={room}
              listKey={listKey}
              index={start + column}
              tagModel={tagModel}
              isInSight={seen.has(first)}
            />
          </View>
        ))}
      </View>
    );
  };
  return (
    <RowsView
      list={list}
      data={lines}
      row={(line, row) => {
        if (line === 'nobody') return <NoData text={words.nobody} picture={words.picture} top={24} />;
        if (line === 'recommended') return <GridTitle text="为你推荐" />;
        if (recommended.includes(line)) return pairFrom(line, recommended);
        return (
          <View>
            {pairFrom(line, own)}
            {below?.(row, ownLines.length - 1)}
          </View>
        );
      }}
      header={header}
      meanwhile={GHOSTS}
      noMore={list.noMore && Math.max(own.length, recommended.length) > 4}
      {...words}
      wayOut={children}
      onShown={(line) => {
        if (typeof line === 'string') return;
        seen.add(line);
        redraw();
      }}
      onRefresh={list.pull}
      pull={PULL}
    />
  );
}

/** A row is known by its first room: it keeps its state as long as it begins with this room. */
const firstOfPairs = (places: readonly Place[]) => places.filter((_, i) => i % 2 === 0);

export const GridTitle = ({ text }: { text: string }) => (
  <Txt size={16} weight={600} color={colors.ink} style={s.title}>
    {text}
  </Txt>
);

const Ghost = () => (
  <View style={[s.cell, s.ghost]}>
    <View style={s.ghostFace} />
    <View style={s.ghostHost}>
      <View style={s.ghostPortrait} />
      <View style={s.ghostName} />
    </View>
  </View>
);

const PALE = colors.line;
const PULL = { extent: 52, bottomMargin: 9 };

const s = sheet({
  row: { flexDirection: 'row', gap: 9, paddingHorizontal: 12, paddingBottom: 10 },
  cell: { flex: 1, maxWidth: 171 },
  title: { paddingHorizontal: 14, paddingTop: 6, paddingBottom: 12 },
  ghost: { borderRadius: 16, overflow: 'hidden', backgroundColor: colors.card },
  ghostFace: { aspectRatio: 1, backgroundColor: PALE },
  ghostHost: { height: 46, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 9 },
  ghostPortrait: { width: 28, height: 28, borderRadius: 14, backgroundColor: PALE },
  ghostName: { width: 64, height: 12, borderRadius: 6, backgroundColor: PALE },
});

/** Pale shapes in the place of cards that still load. */
const GHOSTS = [0, 1, 2].map((row) => (
  <View key={row} style={s.row}>
    <Ghost />
    <Ghost />
  </View>
));
