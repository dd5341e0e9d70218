import { Controller } from '#/base/controller';
import type { Route } from '#/base/navigation';
import { isTrusted, originOf } from '#/base/origin';
import type { Json } from '#/base/record';
import type { WebPageHandle } from '#/base/views/web_page';
import { subscribeZTMessage } from '#/control/sdk/conn_sdk';

export interface WebHostOptions {
  /** What the page stands on. */
  route: Pick<Route, 'close'>;
  page: () => WebPageHandle | null;
  /** False for a page within a room's: it closes nothing around itself. */
  canCloseWebView?: boolean;
  /** Draws a picture with a QR code and puts it into the phone's album, or sends it to WeChat. */
  saveQrCode?: (about: Json) => unknown;
  shareQrCode?: (about: Json) => unknown;
}

/** The place of a web page in the app: what the page asks for happens here, and is answered here. */
export class WebHost extends Controller {
  /** By scene: what ends the page's listening to it. */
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

/** What pages hear of the app: each has a function for it. */
export const tellPage = (page: WebPageHandle | null, type: string, data: unknown) =>
  runIn(page, `window.receiveMessage(${JSON.stringify({ type, data })});`);

/** The user may have gone on to a foreign page meanwhile, which learns nothing. */
function runIn(page: WebPageHandle | null, script: string) {
  if (page && isTrusted(page.address)) page.run(script, originOf(page.address));
}
