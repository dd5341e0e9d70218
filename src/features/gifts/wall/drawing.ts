import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { screen } from '#/base/screen';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { GiftModel } from '#/model/gift';
import { priceOf, type ScrawlModel, type ScrawlTemplate, ScrawlTemplates } from '#/model/scrawl';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** From one gift of a line to the next, in points. */
const GAP = 30;
/** A template appears as if somebody drew it: a gift after so many milliseconds. */
const PACE = 50;

type Place = Pick<ScrawlModel, 'dx' | 'dy'>;
type Stroke = ScrawlModel[];
type Template = Pick<ScrawlTemplate, 'id' | 'iconUrl'> & { coord: readonly Place[] };

/** A present that is being drawn by hand: gifts along the ways of a finger. */
export class SendScrawlGiftController extends Controller {
  readonly maxCount = DorvZTConfigManager.instance.scrawlGiftMaxCount;
  /** What can be taken back one by one, the last first. */
  strokeList: readonly Stroke[] = [];
  templates: readonly Template[] = [];
  /** Where one sees what one draws. */
  area = { width: screen.width, height: screen.height };
  isPlayingTemplate = false;
  /** That of the finger on the screen. */
  #currentStroke?: Stroke;
  #stopTemplate = () => {};

  /** `selectedGift`: of which lines are made from now on. */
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

  /** The finger moves: gifts follow it at equal distances, however fast it is. */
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
    const begun = Date.now();
    const stop = this.every(PACE, () => {
      const due = (Date.now() - begun) / PACE; // by the clock: a busy phone skips turns
      while (this.isPlayingTemplate && stroke.length < due) {
        const place = coord[stroke.length];
        if (!place || !this.#add(stroke, place)) this.#stopTemplate();
      }
    });
    this.isPlayingTemplate = true;
    this.#stopTemplate = () => {
      stop();
      this.isPlayingTemplate = false;
      this.update();
    };
  }

  #begin(): Stroke {
    const stroke: Stroke = [];
    this.strokeList = [...this.strokeList, stroke];
    return stroke;
  }

  /** False where there is no room for it. */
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

/** Templates on this phone's screen. */
const fitted = ({ screenWidth, screenHeight, template }: ScrawlTemplates) =>
  template.map(({ id, iconUrl, coord }) => {
    const [across, down] = [screen.width / screenWidth, screen.height / screenHeight];
    return { id, iconUrl, coord: coord.map(({ dx, dy }) => ({ dx: dx * across, dy: dy * down })) };
  });
