import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';

/** Where the user is. */
export const fromPageManager = {
  /** The name of the page on top, under whatever dialogs and sheets. */
  get firstPageRouteName(): string {
    return nav.stack.findLast((route) => route.isPage)?.name ?? '';
  },

  findTopRouteByName: (name: string): Route | undefined => nav.stack.findLast((route) => route.name === name),
};

/** Whether one of these pages is on top, under whatever dialogs and sheets. */
export const isOnPage = (...names: readonly string[]) => names.includes(fromPageManager.firstPageRouteName);

/** Whether the home page is open, maybe below others. Links and dialogs wait for it. */
export const isHomeOpen = () => !!fromPageManager.findTopRouteByName('/index');

/** Writes each change of the pages down. */
export const previousRouteObserver: Parameters<typeof nav.observe>[0] = (change, { name }, other) =>
  Logger.info(
    `route observer--->navigatorType:${change} :currentRoute:${name ?? null}, previousRoute:${other?.name ?? null}`,
  );
