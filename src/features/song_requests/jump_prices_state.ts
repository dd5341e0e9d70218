import { Controller } from '#/base/controller';
import type { Route } from '#/base/navigation';
import { Act } from '#/control/act';
import { showToastWidget } from '#/utils/toast/toast_util';
import { resetDialog } from './reset_progress';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

/** The mode in which both prices are the same. */
const FIXED = 1;
/** What it costs to come first, by the base price. In other modes the server knows. */
const priceIn: Partial<Record<number, (low: number) => number>> = {
  [FIXED]: (low) => low,
  2: (low) => low + 1,
  3: (low) => low * 2,
};

/** The form in which the host sets the prices of song requests. Changes by others meanwhile don't touch it. */
export class JumpPrices extends Controller {
  lowPrice: number;
  curPrice: number;
  selectMode: number;
  readonly #before;

  constructor(readonly songs: LiveRoomRequestMusicController) {
    super();
    this.#before = pricesOf(songs);
    const { lowPrice, curPrice, selectMode } = this.#before;
    this.lowPrice = lowPrice;
    this.curPrice = curPrice;
    this.selectMode = selectMode;
  }

  /** Only the changed fields: the server treats every field that it gets as a change. */
  get changes() {
    const { lowPrice, curPrice, selectMode } = this.#before;
    return {
      lowPrice: this.lowPrice === lowPrice ? undefined : this.lowPrice,
      curPrice: this.curPrice === curPrice ? undefined : this.curPrice,
      mode: this.selectMode === selectMode ? undefined : this.selectMode,
    };
  }
  get hasFormChanged(): boolean {
    return Object.values(this.changes).some((change) => change !== undefined);
  }

  setLowPrice(price: number) {
    this.lowPrice = price;
    this.#deriveCurPrice();
  }
  setCurPrice(price: number) {
    this.curPrice = price;
    if (this.selectMode === FIXED) this.lowPrice = price;
    this.update();
  }
  setMode(mode: number) {
    if (mode === this.selectMode) return;
    this.selectMode = mode;
    this.#deriveCurPrice();
  }
  #deriveCurPrice() {
    this.curPrice = priceIn[this.selectMode]?.(this.lowPrice) ?? this.curPrice;
    this.update();
  }

  get #isQueued(): boolean {
    const { people, song } = this.songs.songStatistics ?? {};
    return !!people || !!song;
  }

  #objection(): string | undefined {
    const { lowPrice, curPrice, selectMode } = this;
    if (lowPrice < 1) return '请输入正整数';
    if (selectMode !== FIXED && curPrice <= lowPrice) return '插队价格应大于底价';
    if (!this.hasFormChanged) return '未做出修改';
    if (!selectMode) return '请选择模式';
    const paid = this.songs.currentInsertProgressMaxUser?.schedule;
    if (this.#isQueued && !this.#resetsPayments && paid !== undefined && curPrice <= paid)
      return '插队价格不能小于当前歌单进度最大值';
  }

  /** Whether saving resets what people have paid for their place in the queue. */
  get #resetsPayments(): boolean {
    const { lowPrice, mode } = this.changes;
    return lowPrice !== undefined || mode !== undefined;
  }

  readonly saving = this.own(
    new Act(async (sheet: Route) => {
      const objection = this.#objection();
      if (objection) return showToastWidget(objection);
      if (this.#resetsPayments && this.#isQueued && !(await resetDialog(this.songs))) return;
      const info = await this.songs.queryOrChangeInsertQueueInfo('update', this.changes);
      if (!info) return showToastWidget('保存失败，请重试');
      showToastWidget('保存成功');
      sheet.close();
    }),
  );
}

const pricesOf = ({ insertQueueInfo }: LiveRoomRequestMusicController) => {
  const { lowPrice = 0, curPrice = 0, selectMode = FIXED } = insertQueueInfo ?? {};
  return { lowPrice, curPrice, selectMode };
};
