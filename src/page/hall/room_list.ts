import type { DatingQueryResponse } from '#/api/dating_action';
import { shared } from '#/base/shared';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { type Page, PagedRows } from '#/control/paged_rows';
import type { DatingBanner } from '#/model/dating_hall';
import type { RoomInfo } from '#/model/room';
import { hasPassed } from '#/utils/time_util';
import type { HallTab } from './hall_events';

/** What the server is told about why it is asked. */
export interface Occasion {
  pullRefresh?: number;
  refreshFlag?: number;
  /** The server's mark of the page before; -1 for the first load of all. */
  timestamp?: number;
}

/** A room's place in the list. It stays the same object when the room comes again with a newer record. */
export interface Place {
  room: RoomInfo;
}

type From = Occasion & { start?: number };
export type HallPage = Page<Place, From> & { answer: DatingQueryResponse };

/** The running rooms of one of the hall's tabs, page by page. */
export abstract class RoomList extends PagedRows<Place, From, HallPage> {
  banners: readonly DatingBanner[] = [];
  abstract readonly tab: HallTab;
  /** Sent with the first load of all. */
  protected readonly first: Occasion = { timestamp: -1 };
  /** Sent when the user pulls. */
  protected readonly pulled: Occasion = { pullRefresh: 1 };
  #askedAt = 0;

  protected abstract ask(start: number, occasion: Occasion): Promise<DatingQueryResponse>;
  /** Runs with each page. */
  protected onAnswer(_answer: DatingQueryResponse) {}
  /** Runs with each first page. */
  protected onRenewed() {}

  override onInit() {
    super.onInit();
    this.listen('refresh-dating-force', () => this.#reload({ ...this.first, refreshFlag: 1 }));
    this.listen('live_dating.refresh_data', () => this.#reload());
    this.listen(`dating-back-to-top-${this.tab}`, () => this.view.current?.refresh());
    this.listen('auto_refresh_current_index', (tab) => tab === this.tab && this.#isOld && this.#reload());
  }

  readonly pull = shared(() => this.refresh(this.pulled));

  /** Scrolls to the top and loads the list anew. */
  #reload(occasion?: Occasion) {
    this.view.current?.toTop();
    void (occasion ? this.refresh(occasion) : this.pull());
  }

  get #isOld() {
    return hasPassed(DorvZTConfigManager.instance.autoRefreshTime * 1000, this.#askedAt);
  }

  protected override async load({ start = 0, ...occasion }: From = this.first) {
    this.#askedAt = Date.now();
    const answer = await this.ask(start, occasion);
    if (answer.errorCode !== 0) return answer;
    const { roomList, received, timestamp, hasMore } = answer;
    const next = hasMore === 1 && received ? { start: start + received, timestamp } : undefined;
    return { items: roomList.map((room) => ({ room })), next, answer };
  }

  protected override idOf({ room }: Place) {
    return room.roomId;
  }

  protected override merged(known: Place, { room }: Place) {
    return Object.assign(known, { room });
  }

  protected override took({ answer }: HallPage, isFirst: boolean) {
    if (!this.banners.length) this.banners = answer.bannerList;
    this.onAnswer(answer);
    if (isFirst) this.onRenewed();
  }
}
