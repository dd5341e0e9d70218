import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { screen } from '#/base/screen';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { GiftModel } from '#/model/gift';
import { priceOf, type ScrawlModel, type ScrawlTemplate, ScrawlTemplates } from '#/model/scrawl';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Points between two gifts of a line. */
const GAP = 30;
/** Milliseconds between two gifts of a template. */
const PACE = 50;

type Place = Pick<ScrawlModel, 'dx' | 'dy'>;
type Stroke = ScrawlModel[];
type Template = Pick<ScrawlTemplate, 'id' | 'iconUrl'> & { coord: readonly Place[] };

/** A drawing made of gifts: they follow the finger at equal distances. */
export class SendScrawlGiftController extends Controller {
  readonly maxCount = DorvZTConfigManager.instance.scrawlGiftMaxCount;
  /** Undone one by one, the last first. */
  strokeList: readonly Stroke[] = [];
  templates: readonly Template[] = [];
  /** The size of the view in which the user draws. */
  area = { width: screen.width, height: screen.height };
  #currentStroke?: Stroke;
  #stopTemplate = () => {};

  /** `selectedGift`: the gift of which new points are made. */
  constructor(readonly selectedGift: () => GiftModel | undefined) {
    super();
  }

  override onInit() {
    void this.#loadTemplates();
  }

  /** The whole drawing. */
  get scrawlList(): readonly ScrawlModel[] {
    return this.strokeList.flat();
  }
  getScrawlPrice(): number {
    return priceOf(this.scrawlList);
  }

  /** A finger comes to the screen. */
  scrawlStart(at: Place) {
    if (this.scrawlList.length >= this.maxCount) return showToastWidget('已达到绘画数量上限');
    this.#currentStroke = this.#begin();
    this.#add(this.#currentStroke, at);
  }

  /** The finger moves. */
  addScrawl({ dx, dy }: Place) {
    const { width, height } = this.area;
    const stroke = this.#currentStroke;
    if (!stroke || dx < 0 || dy < 0 || dx > width || dy > height) return;
    for (let last = stroke.at(-1); last; last = stroke.at(-1)) {
      const way = Math.hypot(dx - last.dx, dy - last.dy);
      const share = GAP / way;
      const next = { dx: last.dx + share * (dx - last.dx), dy: last.dy + share * (dy - last.dy) };
      if (way < GAP || !this.#add(stroke, next)) return;
    }
  }

  /** The finger leaves the screen. */
  scrawlEnd() {
    this.#currentStroke = undefined;
  }

  backOut() {
    this.#stopTemplate();
    this.#currentStroke = undefined;
    this.strokeList = this.strokeList.slice(0, -1);
    this.update();
  }

  cleanScrawl() {
    this.#stopTemplate();
    this.#currentStroke = undefined;
    this.strokeList = [];
    this.update();
  }

  /** Draws a template in place of what is there. */
  addTemplate({ id, coord }: Template) {
    maidianApi.upload('draw_gift_moldboard', 'click', { id });
    this.cleanScrawl();
    const stroke = this.#begin();
    this.#stopTemplate = this.every(PACE, () => {
      const place = coord[stroke.length];
      if (!place || !this.#add(stroke, place)) this.#stopTemplate();
    });
  }

  #begin(): Stroke {
    const stroke: Stroke = [];
    this.strokeList = [...this.strokeList, stroke];
    return stroke;
  }

  /** False if the drawing is full. */
  #add(stroke: Stroke, { dx, dy }: Place): boolean {
    const gift = this.selectedGift();
    if (!gift || this.scrawlList.length >= this.maxCount) return false;
    stroke.push({ dx, dy, giftId: gift.id, giftIcon: gift.icon, price: gift.price });
    this.update();
    return true;
  }

  async #loadTemplates() {
    const answer = await this.whileOpen(ztAction.doGetDynConfigByKey('scrawl_gift_template'));
    if (answer?.errorCode !== 0) return;
    this.templates = readEach(entriesOf(answer), ScrawlTemplates).flatMap(fitted);
    this.update();
  }
}

/** Scaled to this screen. */
const fitted = ({ screenWidth, screenHeight, template }: ScrawlTemplates) =>
  template.map(({ id, iconUrl, coord }) => {
    const [across, down] = [screen.width / screenWidth, screen.height / screenHeight];
    return { id, iconUrl, coord: coord.map(({ dx, dy }) => ({ dx: dx * across, dy: dy * down })) };
  });
