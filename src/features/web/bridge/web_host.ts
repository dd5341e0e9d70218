import { Controller } from '#/base/controller';
import type { Route } from '#/base/navigation';
import { isTrusted, originOf } from '#/base/origin';
import type { Json } from '#/base/record';
import type { WebPageHandle } from '#/base/views/web_page';
import { subscribeZTMessage } from '#/control/sdk/conn_sdk';
import type { UserInfo } from '#/model/user';

export interface WebHostOptions {
  /** The route that shows the page. */
  route: Pick<Route, 'close'>;
  page: () => WebPageHandle | null;
  /** False for a page inside a room: its messages can't close the room's page. */
  canCloseWebView?: boolean;
  /** The user on whose card the page is shown. */
  user?: UserInfo;
  /** Draw a picture with a QR code, and save it to the phone's album or send it to WeChat. */
  saveQrCode?: (about: Json) => unknown;
  shareQrCode?: (about: Json) => unknown;
}

/** What the bridge needs to know of an open web page, to close it and to answer it. */
export class WebHost extends Controller {
  /** The scenes to which the page has subscribed, with what unsubscribes it. */
  readonly #scenes = new Map<string, () => void>();

  constructor(readonly options: WebHostOptions) {
    super();
  }

  override onInit() {
    this.listen('noble_status_changed', (noble) => this.answer('refresh_nobility_data', { noble }));
  }

  /** Closes the page's route if it is on top, and if the page may do that. */
  close() {
    if (this.options.canCloseWebView ?? true) this.options.route.close();
  }

  /** One step back in the page's own history, or out of it. */
  goBack() {
    if (!this.options.page()?.back()) this.close();
  }

  answer(type: string, data: unknown) {
    tellPage(this.options.page(), type, data);
  }

  run(script: string) {
    runIn(this.options.page(), script);
  }

  subscribeScene(scene: string, listener: (content: string) => void) {
    this.unsubscribeScene(scene);
    if (!this.options.page()) return;
    this.#scenes.set(scene, this.atClose(subscribeZTMessage(scene, listener)));
  }

  unsubscribeScene(scene: string) {
    this.#scenes.get(scene)?.();
    this.#scenes.delete(scene);
  }
}

/** Calls the function by which web pages get answers and events. */
export const tellPage = (page: WebPageHandle | null, type: string, data: unknown) =>
  runIn(page, `window.receiveMessage(${JSON.stringify({ type, data })});`);

/** Only on the app's own sites: the user may have followed a link to another one. */
function runIn(page: WebPageHandle | null, script: string) {
  if (page && isTrusted(page.address)) page.run(script, originOf(page.address));
}
