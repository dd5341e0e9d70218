import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';

/** The page with all that a host wishes for. */
export const showWishes = (uid: number) =>
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/innerapp/wish-list/index.html#audience', { uid, is_new: 1 }));
