import { maidianApi } from '#/api/maidian';
import { Logger } from '#/base/logger';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { TesmarPush } from '#/plugins/tesmar_push/tesmar_push';
import { isHomeOpen } from '#/utils/from_page_manager';
import { Link } from './link';

/** A link that came before the home page was there. */
let outer: string | undefined;
let endPushes = () => {};
const takePushed = () => TesmarPush.takePushLink().catch((error) => void Logger.error(`push link failed: ${error}`));

/** Opens links into the app ("quelvar://…"). `paths.ts` lists what each of them opens. */
export const router = {
  /** Opens the link now, or as soon as the home page is there. */
  arrive(uri: string) {
    if (isHomeOpen()) void router.handlePushUri(uri);
    else router.setOuterUri(uri);
  },

  setOuterUri(uri: string) {
    outer = uri;
  },

  /** Called by the home page. Opens the notification that started the app, or else the link that has waited. */
  async initPushLink() {
    endPushes();
    endPushes = TesmarPush.onPushLink((uri) => void router.handlePushUri(uri));
    const pushed = await takePushed();
    if (pushed) return router.handlePushUri(pushed);
    const waiting = outer;
    outer = undefined;
    if (waiting) await router.handlePushUri(waiting);
  },

  /** Called at logout. */
  clear() {
    endPushes();
    outer = undefined;
    void takePushed();
  },

  /** Opens a link if a user is logged in. Resolves before the page is there. `extraMap`: extra data for its handler. */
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
