import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { Controller } from '#/base/controller';
import { MomentRows, offsetOf } from '#/features/moments/moment_rows';
import type { DynamicInfo } from '#/model/moment';
import type { UserInfo } from '#/model/user';

/** With fewer moments by people whom the user follows, others are recommended below them. */
const ENOUGH = 5;

/** Moments by people whom the user follows. */
class FollowedMoments extends MomentRows {
  protected override async load(offset = 0) {
    return this.pageOf(await dynamicAction.doGetAcquaintanceTimeline(offset), offsetOf);
  }
}

/** Recommended moments by others. There is only one page. */
class IntroducedMoments extends MomentRows {
  protected override async load() {
    const page = this.pageOf(await dynamicAction.doGetAcquaintanceIntroduceDynamicData(), offsetOf);
    return 'items' in page ? { items: page.items } : page;
  }
}

/** Who is live and what is written among the people whom the user follows; if that is little, also recommended moments. */
export class AttentionPageController extends Controller {
  readonly followed = this.own(new FollowedMoments());
  introduced?: IntroducedMoments;
  live: readonly UserInfo[] = [];
  followsAnybody = false;

  override onInit() {
    void this.#loadPeople();
    this.atClose(this.followed.subscribe(() => this.#introduce()));
    this.listen('update_attention_data', () => void this.refresh());
    this.listen('attention-back-to-top', () => this.followed.view.current?.refresh());
    this.listen('dynamic_publish_successful', () => void this.refresh());
    this.listen('user.unfollowed', () => void this.refresh());
  }

  /** What is shown stays until the answers are there. */
  readonly refresh = async () => {
    const others = this.introduced?.refresh();
    await Promise.all([this.followed.refresh(), this.#loadPeople(), others]);
  };

  get isShort() {
    return this.followed.isKnown && this.followed.rows.length < ENOUGH;
  }

  /** The recommended ones come last. */
  get rows(): readonly DynamicInfo[] {
    const { rows } = this.followed;
    const known = new Set(rows.map(({ id }) => id));
    const others = this.isShort ? (this.introduced?.rows.filter(({ id }) => !known.has(id)) ?? []) : [];
    return others.length ? [...rows, ...others] : rows;
  }

  #introduce() {
    if (this.isShort && !this.introduced) {
      this.introduced = this.own(new IntroducedMoments());
      this.atClose(this.introduced.subscribe(() => this.update()));
    }
    this.update();
  }

  /** Who is live, and whether the user follows anybody. */
  async #loadPeople() {
    const [live = this.live, followsAnybody = false] = await Promise.all([
      friendAction.doGetMyLiveAcquaintanceList(),
      friendAction.isFollowedOthers(),
    ]);
    Object.assign(this, { live, followsAnybody });
    this.update();
  }
}
