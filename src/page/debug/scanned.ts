import { nav, type Route } from '#/base/navigation';
import { followLink } from '#/features/links/follow';
import { Link } from '#/features/links/link';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';

const HEIGHT = 600;

/** Opens what the codes before a camera hold. Anybody can print them: they are followed like links of strangers. */
export class Scanned {
  #last = '';

  constructor(
    readonly scanner: Route,
    /** Of the room from which it was opened: pages learn it. */
    readonly liveId?: string,
  ) {}

  /** The same code is read many times a second. */
  readonly read = (text: string) => {
    if (text === this.#last) return;
    this.#last = text;
    const address = this.liveId ? ConfigUrlTool.encodeQueryMap({ live_id: this.liveId }, text) : text;
    const link = Link.parse(address);
    const scheme = link?.scheme.toLowerCase();
    if (scheme === 'quelvar') followLink(address);
    else if (link && (scheme === 'http' || scheme === 'https')) this.#openPage(address, link.query);
  };

  #openPage(address: string, { view_mode, title = '默认标题' }: Link['query']) {
    if (view_mode === 'half_screen') {
      this.scanner.close();
      void WebPageDialog.show(address, { height: HEIGHT, canGoBack: true });
    } else if (view_mode === 'with_title')
      void nav.replace(this.scanner, '/webview/titled', { title, webUrl: address });
    else void nav.replace(this.scanner, '/headless_h5_page', { page_url: address });
  }
}
