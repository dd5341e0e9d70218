import type { ComponentProps, ReactNode } from 'react';
import { RowsView } from '#/components/rows_view';
import { trackDynamicV2Baoguang } from '#/control/track/track_dynamic';
import type { DynamicInfo } from '#/model/moment';
import { DynamicCard } from './dynamic_card';
import type { MomentRows } from './moment_rows';

type CardLook = Omit<ComponentProps<typeof DynamicCard>, 'moment' | 'index' | 'isLastDynamic'>;

interface MomentListProps extends Pick<ComponentProps<typeof RowsView>, 'instead' | 'onRefresh' | 'onScroll'> {
  // biome-ignore lint/suspicious/noExplicitAny: a view doesn't care how the pages are found
  list: MomentRows<any>;
  nobody: string;
  card?: CardLook;
  header?: ReactNode;
  top?: number;
  onShown?: (moment: DynamicInfo, index: number) => void;
}

export const MomentList = ({ list, card, onShown, ...rest }: MomentListProps) => (
  <RowsView
    {...rest}
    list={list}
    onShown={(moment, i) => {
      trackDynamicV2Baoguang(i);
      onShown?.(moment, i);
    }}
    row={(moment, i) => (
      <DynamicCard {...card} moment={moment} index={i} isLastDynamic={list.noMore && i === list.rows.length - 1} />
    )}
  />
);
