import { nav, showSheet } from '#/base/navigation';
import type { Json } from '#/base/record';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { EmbedPage } from './embed_page';

interface WebPageOptions {
  /** Of the web page, in design units; 0 for the usual one. */
  height?: number;
  /** False: the back key closes it, unless its address asks for a way back. */
  canGoBack?: boolean;
  /** Told to the page in its address; what is empty is left out. */
  queryParams?: Json;
  /** With a title, the web page gets a full page with a title bar, and the back key closes it at once. */
  title?: string;
}

export const WebPageDialog = {
  /**
   * Shows a web page over the current page. Pages of the app's own sites learn who the user is. Load again what the page
   * may have changed once it has closed:
   *
   *   WebPageDialog.show(url, { height: 600 }).then(() => this.load());
   */
  async show(address: string, { height, canGoBack, queryParams, title }: WebPageOptions = {}): Promise<void> {
    const url = addressFor(address, queryParams);
    if (title !== undefined) await nav.push('/webview/titled', { title, webUrl: url, can_go_back: false });
    else
      await showSheet(<EmbedPage url={url} height={height} canGoBack={canGoBack} />, { full: true, draggable: false });
  },
};

function addressFor(address: string, queryParams: Json = {}): string {
  const told = Object.entries(queryParams).filter(([key, value]) => key && value != null && value !== '');
  return ConfigUrlTool.absoluteServiceUrl(address, {
    version: Dadavav.instance.projectVersion,
    ...Object.fromEntries(told),
  });
}
