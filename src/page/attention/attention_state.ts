import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
import { untilDone } from '#/control/until_told';
import { MomentRows, offsetOf } from '#/features/moments/moment_rows';
import type { DynamicInfo } from '#/model/moment';
import type { UserInfo } from '#/model/user';

/** With fewer moments of those whom the user follows, others are recommended to him. */
const ENOUGH = 5;

/** The moments of those whom the user follows. */
class FollowedMoments extends MomentRows {
  protected override async load(offset = 0) {
    return this.pageOf(await dynamicAction.doGetAcquaintanceTimeline(offset), offsetOf);
  }
}

/** Moments of others whom he might follow. There is but one page. */
class IntroducedMoments extends MomentRows {
  protected override async load() {
    const page = this.pageOf(await dynamicAction.doGetAcquaintanceIntroduceDynamicData(), offsetOf);
    return 'items' in page ? { items: page.items } : page;
  }
}

/** What those do whom the user follows; where that is little, whom else he might follow. */
export class AttentionPageController extends Controller {
  readonly followed = this.own(new FollowedMoments());
  introduced?: IntroducedMoments;
  live: readonly UserInfo[] = [];
  followsAnybody = false;

  override onInit() {
    void untilDone(this, () => this.#lookAround());
    this.atClose(this.followed.subscribe(() => this.#introduce()));
    this.listen('update_attention_data', () => void this.refresh());
    this.listen('attention-back-to-top', () => this.followed.view.current?.refresh());
    this.listen('dynamic_publish_successful', () => void this.refresh());
    this.listen('user.unfollowed', () => void this.refresh());
    this.listen('room_is_over', (roomId) => {
      change(this, () => {
        this.live = this.live.filter(({ liveinfo }) => liveinfo?.roomId !== roomId);
      });
      this.update();
    });
  }

  /** A tab that is opened anew brings news; what is shown stays until they are there. */
  readonly refresh = async () => {
    const others = this.introduced?.refresh();
    await Promise.all([this.followed.refresh(), this.#lookAround(), others]);
  };

  get isShort() {
    return this.followed.isKnown && this.followed.rows.length < ENOUGH;
  }

  /** Those that are recommended follow the others. */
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

  async #lookAround() {
    const coming = Promise.all([friendAction.doGetMyLiveAcquaintanceList(), friendAction.isFollowedOthers()]);
    const answers = await learn(this, coming, ([live = this.live, followsAnybody = this.followsAnybody]) =>
      Object.assign(this, { live, followsAnybody }),
    );
    this.update();
    return answers.every((answer) => answer !== undefined);
  }
}
