import type { NamedPage } from '#/base/navigation';
import { arg, page } from '#/base/navigator/lazy_page';
import type { webPlaces } from './web_places';

/** Routes that open a page of the web. `web_places.ts` knows where each of them leads. */
const names = [
  '/terms',
  '/privacy',
  '/opr_protocal',
  '/feedback',
  '/qualificationPage',
  '/recharge_problem',
  '/recharge_terms',
  '/withdraw_protocol',
  '/guard_rule',
  '/webview/titled',
  '/headless_h5_page',
  '/banner_activity',
  '/activity_lucky_bag',
  '/activity_double_egg',
  '/charm_h5_rank_list_new',
  '/corner/rank',
  '/giftWall',
  '/registered_h5_application',
  '/close_account_webView_page',
  '/apprentice_landing_page',
  '/matchmaker_exclusive_vip_rule',
  '/personal/taskCenter',
  '/personal/myTaskCenter',
  '/personal/hiden_set',
  '/personal/vip',
  '/personal/svip',
  '/personal/noble',
  '/personal/host_invite',
  '/personal/host_center',
  '/personal/time_reward',
  '/personal/bindMaster',
  '/personal/adminPage',
  '/personal/adminUserPage',
  '/personal/user_level',
  '/personal/other_user_level',
  '/personal/master_management',
  '/personal/promote',
] as const;

export type WebRouteName = (typeof names)[number];

/** Page observers get no name for these. */
const unnamed: readonly string[] = ['/recharge_problem', '/feedback'] satisfies WebRouteName[];

type WebPages = { [N in WebRouteName]: NamedPage<Parameters<(typeof webPlaces)[N]>> };

export const webRoutes = Object.fromEntries(
  names.map((name) => {
    const { view } = page(() => import('./web_route_page'), { name, args: arg('args') });
    return [name, { view: (args) => view({ args }), unnamed: unnamed.includes(name) } satisfies NamedPage];
  }),
) as WebPages;
