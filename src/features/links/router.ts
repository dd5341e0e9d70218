import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import { Link } from './link';

/** Came before the home page stood, which takes it from here. */
let outer: string | undefined;
let endPushes = () => {};
const takePushed = () => TesmarPush.takePushLink().catch((error) => void Logger.error(`push link failed: ${error}`));

/**
 * Opens links into the app ("quelvar://…"): of notices, advertisements, messages, web pages and other apps. What each
 * opens stands in the tables of `paths.ts`.
 */
export const router = {
  /** Opens it now, or as soon as the home page stands. */
  arrive(uri: string) {
    if (Dadavav.instance.indexPageContext) void router.handlePushUri(uri);
    else router.setOuterUri(uri);
  },

  setOuterUri(uri: string) {
    outer = uri;
  },

  /** The home page stands. The notice that started the app comes first; without one, the link that has waited. */
  async initPushLink() {
    endPushes();
    endPushes = TesmarPush.onPushLink((uri) => void router.handlePushUri(uri));
    const pushed = await takePushed();
    if (pushed) return router.handlePushUri(pushed);
    const waiting = outer;
    outer = undefined;
    if (waiting) await router.handlePushUri(waiting);
  },

  /** At logout: what came was for a user who has left. */
  clear() {
    endPushes();
    outer = undefined;
    void takePushed();
  },

  /**
   * Opens a link for the logged-in user, and nothing for anybody else. Ends before the page is there. `extraMap`: what its
   * handler needs beside the link.
   */
  async handlePushUri(uri: string, extraMap?: Json) {
    if (!Dadavav.instance.currentLogonUser?.session)
      return Logger.warning('skip universal jump without valid logon user and session');
    const link = Link.parse(uri, extraMap);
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
