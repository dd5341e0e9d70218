import { Logger } from '#/base/logger';
import { nav, type Route } from '#/base/navigation';

/** Where the user is. */
export class FromPageManager {
  get currentRoute(): Route | undefined {
    return nav.current;
  }

  /** The page on top, under whatever dialogs and sheets. */
  get firstPageRoute(): Route | undefined {
    return nav.stack.findLast((route) => route.isPage);
  }

  get firstPageRouteName(): string {
    return this.firstPageRoute?.name ?? '';
  }

  findTopRouteWhere(test?: (route: Route) => boolean): Route | undefined {
    return test && nav.stack.findLast(test);
  }

  findTopRouteByName(name?: string | null): Route | undefined {
    return name?.trim() ? this.findTopRouteWhere((route) => route.name === name) : undefined;
  }
}

export const fromPageManager = new FromPageManager();

/** Under whatever dialogs and sheets. */
export const isOnPage = (...names: readonly string[]) => names.includes(fromPageManager.firstPageRouteName);

/** Writes each change of the pages down. */
export const previousRouteObserver: Parameters<typeof nav.observe>[0] = (change, { name }, other) =>
  Logger.info(
    `route observer--->navigatorType:${change} :currentRoute:${name ?? null}, previousRoute:${other?.name ?? null}`,
  );
