import { createElement } from 'react';
import type { NamedPage } from '#/base/navigation';
import { StartPage } from '#/page/start/start_page';

/**
 * The app's pages by route name. A page's code is loaded when it is first opened:
 *
 *   '/personal/wallet': page(() => import('#/page/wallet/wallet_page'), (arg) => ({ isPromoteUser: arg('is_promote_user', false) })),
 */
export const routes: Record<string, NamedPage> = {
  '/': { view: () => createElement(StartPage) },
};
