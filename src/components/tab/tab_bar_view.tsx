import type { ReactNode } from 'react';
import { Pages } from '#/base/views/pages';
import type { TabController } from './tab_controller';

interface TabBarViewProps {
  controller: TabController;
  /** One page for each tab. */
  children: ReactNode;
  onPageChanged?: (page: number) => void;
}

/** The pages that belong to a row of tabs. */
export const H_TabBarView = ({ controller, children, onPageChanged }: TabBarViewProps) => (
  <Pages ref={controller.pages} start={controller.index.value} onTurn={controller.follow} onPage={onPageChanged}>
    {children}
  </Pages>
);
