import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import { isOnPage } from '#/utils/from_page_manager';
import { tooOften } from '#/utils/too_often';
import { Link } from './link';

interface LinkOptions {
  /** What a handler needs beside the link. */
  extraMap?: Json;
  /** Another app or a foreign page made it: the user is asked before it does more than show a page. */
  isForeign?: boolean;
}

/** Came before the home page stood, which takes it from here. */
let outer: [uri: string, options: LinkOptions] | undefined;
/** Each of them opens a page, or asks the user something. */
const arrivesTooOften = tooOften<'link'>({ most: 3, within: 10_000 });
let endPushes = () => {};
const takePushed = () => TesmarPush.takePushLink().catch((error) => void Logger.error(`push link failed: ${error}`));
/** Whoever writes to the user chooses where the notice of it leads. */
export const fromNotice = (uri: string): LinkOptions => ({ isForeign: !LocalNotification.isWayBack(uri) });

/**
 * Opens links into the app ("quelvar://…"): of notices, advertisements, messages, web pages and other apps. What each
 * opens stands in the tables of `paths.ts`.
 */
export const router = {
  /** Opens it now, or as soon as the home page stands. */
  arrive(uri: string, options: LinkOptions = {}) {
    if (options.isForeign && arrivesTooOften('link')) return Logger.warning('another app opens links without end');
    if (Dadavav.instance.indexPageContext) void router.handlePushUri(uri, options);
    else router.setOuterUri(uri, options);
  },

  setOuterUri(uri: string, options: LinkOptions = {}) {
    outer = [uri, options];
  },

  /** The home page stands. The notice that started the app comes first; without one, the link that has waited. */
  async initPushLink() {
    endPushes();
    endPushes = TesmarPush.onPushLink((uri) => void router.handlePushUri(uri, fromNotice(uri)));
    const pushed = await takePushed();
    if (pushed) return router.handlePushUri(pushed, fromNotice(pushed));
    const waiting = outer;
    outer = undefined;
    if (waiting) await router.handlePushUri(...waiting);
  },

  /** At logout: what came was for a user who has left. */
  clear() {
    endPushes();
    outer = undefined;
    void takePushed();
  },

  /** Opens a link for the logged-in user, and nothing for anybody else. Ends before the page is there. */
  async handlePushUri(uri: string, options: LinkOptions = {}) {
    if (!Dadavav.instance.currentLogonUser?.session)
      return Logger.warning('skip universal jump without valid logon user and session');
    if (options.isForeign && isOnPage('/live_one_call_page'))
      return Logger.info('a call waits for his answer, which the page of the link would cover');
    const link = Link.parse(uri, options);
    if (!link) return Logger.warning(`not a link: ${uri}`);
    const { scheme, host, path, query } = link;
    Logger.info(`${scheme}-${host}-${path}`);
    for (const [key, value] of Object.entries(query)) Logger.info(`?${key}=${value}`); // as the log knows secrets
    if (query.source_info !== undefined) maidianApi.linkSource = query.source_info;
    Logger.info(`handlePushUri path = ${path}`);
    if (!path) return;
    const { openPath } = await import('./paths');
    if (!(await openPath(link))) return;
    if (query.push_type !== undefined) maidianApi.upload('push_click', 'click', { push_type: query.push_type });
  },
};
