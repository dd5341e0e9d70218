import type { ComponentProps, ReactNode } from 'react';
import { RowsView } from '#/components/rows_view';
import type { MomentRows } from '#/features/moments/moment_rows';
import { DynamicCard } from '#/features/moments/older/dynamic_card';

interface TimelineViewProps extends Pick<ComponentProps<typeof DynamicCard>, 'fromPage' | 'showRelation'> {
  // biome-ignore lint/suspicious/noExplicitAny: a view doesn't care how the pages are found
  list: MomentRows<any>;
  nobody: string;
  /** A list of at most so many moments has no end mark. */
  few?: number;
  header?: ReactNode;
  onScroll?: (offset: number) => void;
  instead?: ReactNode;
}

export const TimelineView = ({ list, few = 0, fromPage, showRelation, ...rest }: TimelineViewProps) => (
  <RowsView
    {...rest}
    list={list}
    row={(moment, i) => (
      <DynamicCard moment={moment} position={i} fromPage={fromPage} tabKey={list.tabKey} showRelation={showRelation} />
    )}
    noMore={list.noMore && list.rows.length > few}
    top={50}
    onShown={list.shown}
  />
);
