import type { ReactNode } from 'react';
import { page } from '#/base/navigator/lazy_page';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { NoData } from '#/base/views/no_data';
import type { HomeTab } from '#/control/privacy_global_manager';

/** The place of a page that this version doesn't have yet. */
const notYet = () => (
  <Gradient colors={['#ffe3ec', '#f6edfb', colors.ground, colors.ground]} direction="down" style={s.place}>
    <NoData text="这里还没有开放" top={230} />
  </Gradient>
);

const hall = page(() => import('#/page/live_dating/live_dating'));
const messages = page(() => import('#/page/social/social_page'));
const mine = page(() => import('#/page/personal/mine/personal_page'));

/** The page of each tab. A feature puts its own here, loaded when the tab is first opened. */
export const tabPages: Record<HomeTab, () => ReactNode> = {
  nearby: notYet,
  live_dating: () => hall.view(undefined),
  reward: notYet,
  social: () => messages.view(undefined),
  attention: notYet,
  personal: () => mine.view(undefined),
};

const s = sheet({ place: { flex: 1 } });
