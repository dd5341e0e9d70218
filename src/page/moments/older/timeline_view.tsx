import type { ComponentProps, ReactNode } from 'react';
import { useCovered } from '#/base/navigation';
import { RowsView } from '#/components/rows_view';
import type { MomentRows } from '#/features/moments/moment_rows';
import { DynamicCard } from '#/features/moments/older/dynamic_card';

interface TimelineViewProps extends Pick<ComponentProps<typeof DynamicCard>, 'fromPage' | 'showRelation'> {
  // biome-ignore lint/suspicious/noExplicitAny: a view doesn't care how the pages are found
  list: MomentRows<any>;
  nobody: string;
  /** So few moments need no mark at their end. */
  few?: number;
  header?: ReactNode;
  onScroll?: (offset: number) => void;
  instead?: ReactNode;
}

export function TimelineView({ list, nobody, few = 0, header, onScroll, instead, ...card }: TimelineViewProps) {
  useCovered(ignore, () => list.update()); // the user may have liked or commented on one on its own page
  return (
    <RowsView
      list={list}
      row={(moment, i) => <DynamicCard {...card} moment={moment} position={i} tabKey={list.tabKey} />}
      nobody={nobody}
      noMore={list.noMore && list.rows.length > few}
      header={header}
      top={50}
      onShown={list.shown}
      onScroll={onScroll}
      instead={instead}
    />
  );
}

const ignore = () => {};
