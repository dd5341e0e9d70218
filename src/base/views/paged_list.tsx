import { type ReactElement, type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useModel } from '#/base/controller';
import { w } from '#/base/screen';
import { filling } from '#/base/views/filling';
import { RefreshHeader, WithoutBottomWidget } from '#/base/views/list_ends';
import { LongScroll, type LongScrollHandle, type Range } from '#/base/views/long_scroll';
import { Pull } from '#/base/views/pull';
import { usePullGesture } from '#/base/views/pull_gesture';
import { keyOfItem } from '#/base/views/row_track';

export interface ListHandle {
  /** Refreshes as after a pull, if the list has `onRefresh`. */
  refresh(): void;
  toTop(): void;
  toOffset(offset: number): void;
  toEnd(): void;
}

interface PagedListProps<T> {
  data: readonly T[];
  row: (item: T, index: number) => ReactElement;
  header?: ReactNode;
  /** Stands in for the rows while there are none. */
  empty?: ReactNode;
  /** Below the last row; the end mark unless given. */
  footer?: ReactNode;
  onRefresh?: () => Promise<unknown>;
  /** Called for every scroll event near the end, also while a page is loading. */
  onMore?: () => void;
  noMore?: boolean;
  columns?: number;
  /** As chats have it: `data` begins with the newest, and older ones are loaded at the top. */
  newestAtBottom?: boolean;
  /** Rows move to the top when they get news. A list that is scrolled down stays where it is. */
  latestFirst?: boolean;
  /** An item has come into sight and stays there. */
  onShown?: (item: T, index: number) => void;
  onScroll?: (offset: number) => void;
  /** Height of the header that a pull brings out, and the room below its animation. */
  pull?: { extent: number; bottomMargin: number };
  style?: StyleProp<ViewStyle>;
  ref?: Ref<ListHandle>;
}

/** In points: the next page is loaded this far from the end. */
const NEAR = 300;

/** A list of any length. Its visible rows are redrawn with its parent, since records change in place. */
export function PagedList<T>(props: PagedListProps<T>) {
  const { data, columns = 1, newestAtBottom = false, pull = { extent: 63, bottomMargin: 18 } } = props;
  const scroll = useRef<LongScrollHandle>(null);
  const top = useModel(() => new Pull(w(pull.extent)));
  top.work = newestAtBottom ? undefined : props.onRefresh;
  const gesture = usePullGesture(top, () => (scroll.current?.offset ?? 0) <= 0);

  useImperativeHandle(props.ref, () => ({
    refresh() {
      if (!top.work) return;
      scroll.current?.scrollTo(0);
      void top.start();
    },
    toTop: () => scroll.current?.scrollTo(newestAtBottom ? 'end' : 0),
    toOffset: (offset) => scroll.current?.scrollTo(offset),
    toEnd: () => scroll.current?.scrollTo(newestAtBottom ? 0 : 'end'),
  }));

  const header = (
    <>
      <Animated.View style={[s.pulled, { height: top.height }]}>
        {top.open && <RefreshHeader bottomMargin={pull.bottomMargin} />}
      </Animated.View>
      {props.header}
      {data.length === 0 && props.empty}
    </>
  );
  const footer = props.footer ?? (!newestAtBottom && <WithoutBottomWidget showTip={!!props.noMore} />);

  return (
    <View {...gesture.around} style={filling(props.style)}>
      <LongScroll
        ref={scroll}
        count={Math.ceil(data.length / columns)}
        keyOf={(row) => keyOfItem(data[row * columns], row)}
        row={(row) => (columns === 1 ? props.row(data[row] as T, row) : cells(props, columns, row))}
        before={newestAtBottom ? undefined : header}
        after={
          <>
            {newestAtBottom && header}
            {footer}
          </>
        }
        upwards={newestAtBottom}
        control={gesture.control}
        loose={top.open || props.latestFirst}
        onScroll={(offset, toEnd) => {
          props.onScroll?.(offset);
          if (toEnd <= NEAR && offset + toEnd > 0) props.onMore?.();
        }}
        onRest={useShownItems(props, columns)}
      />
    </View>
  );
}

function cells<T>({ data, row }: PagedListProps<T>, columns: number, at: number): ReactElement {
  const places = Array.from({ length: columns }, (_, column) => at * columns + column);
  return (
    <View style={s.cells}>
      {places.map((i) => (
        <View key={keyOfItem(data[i], i)} style={s.cell}>
          {i < data.length && row(data[i] as T, i)}
        </View>
      ))}
    </View>
  );
}

function useShownItems<T>({ data, onShown }: PagedListProps<T>, columns: number) {
  const shown = useRef(new Set<T>());
  return ({ first, last }: Range) => {
    const before = shown.current;
    const start = first * columns;
    const items = data.slice(start, (last + 1) * columns);
    shown.current = new Set(items);
    items.forEach((item, i) => void (before.has(item) || onShown?.(item, start + i)));
  };
}

const s = StyleSheet.create({
  pulled: { overflow: 'hidden' },
  cells: { flexDirection: 'row' },
  cell: { flex: 1 },
});
