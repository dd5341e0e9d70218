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

const quelvar = page(() => import('#/page/quelvar/new_quelvar_page'));
const hall = page(() => import('#/page/live_dating/live_dating'));
const messages = page(() => import('#/page/social/social_page'));
const attention = page(() => import('#/page/attention/attention_page'));
const mine = page(() => import('#/page/personal/mine/personal_page'));

/** The page of each tab. A feature puts its own here, loaded when the tab is first opened. */
export const tabPages: Record<HomeTab, () => ReactNode> = {
  nearby: () => quelvar.view(undefined),
  live_dating: () => hall.view(undefined),
  reward: notYet,
  social: () => messages.view(undefined),
  attention: () => attention.view(undefined),
  personal: () => mine.view(undefined),
};

const s = sheet({ place: { flex: 1 } });
