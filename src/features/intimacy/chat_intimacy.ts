import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilTold } from '#/control/until_told';
import { ChatFeature } from '#/features/chat/chat_feature';
import { ChatRelation } from '#/features/chat/relation/chat_relation';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { IntimacyLevelModel } from '#/model/level';
import type { IntimacyInfo } from '#/model/user_details';
import { IntimacyManager } from './intimacy_manager';

type Closeness = Pick<IntimacyInfo, 'level' | 'score'>;

/** Milliseconds in which the badge of the old level shrinks, and that of the new one grows. */
export const SWAP = 1000;
/** On this level numbers can be exchanged. Only close friends reach it. */
const FOR_CLOSE_FRIENDS = 4;

const manager = IntimacyManager.instance;

/** How close the woman and the man of a chat are, and what that brings them. */
export class ChatIntimacy extends ChatFeature {
  /** What the badge shows: the old level until the animation of the new one has ended. */
  shown?: Closeness;
  isSwapping = false;
  /** The level whose animation plays. */
  upgrade?: IntimacyLevelModel;
  /** What the next level brings: shown for a moment. */
  tip = '';
  /** Rises with each animation and tip, which then begins anew. */
  turn = 0;

  override onInit() {
    if (!this.isPair) return;
    this.listen('intimacy.changed', (uid) => uid === this.#id && this.#show());
    this.listen('intimacy.risen', (uid) => uid === this.#id && this.#celebrate());
    this.listen('get_relation_level', () => void this.#load());
    this.#show();
  }

  override async onOpened() {
    if (!this.isPair) return;
    await this.#load();
    await this.#showTip();
  }

  /** Two of one gender have no intimacy. */
  get isPair(): boolean {
    const [mine, theirs] = [Dadavav.instance.currentLogonUser?.gender, this.chat.user?.gender];
    return !!mine && !!theirs && mine !== theirs && !this.chat.isOfficial;
  }

  get #id() {
    return this.chat.user?.id ?? 0;
  }

  get #info() {
    return manager.getCachedCurrentIntimacyInfoWithTargetUser(this.#id);
  }

  /** What a woman gets who reaches the next level in time. `until`: in the server's seconds. */
  get reward(): { next: IntimacyLevelModel; until: number } | undefined {
    const { level = 0, rewardExpireAt: until = 0 } = this.#info ?? {};
    const next = entryOf(level + 1);
    const isForHer = this.isPair && Dadavav.instance.currentLogonUser?.gender === Gender.female;
    return isForHer && until > 0 && next && level + 1 < FOR_CLOSE_FRIENDS ? { next, until } : undefined;
  }

  async #load() {
    const ask = () => manager.queryIntimacyWithUser(this.#id, { forceUpdate: true });
    if (await untilTold(this, ask)) this.#celebrate();
  }

  /** Plays the animation of a new level that hasn't been seen yet. */
  #celebrate() {
    const level = this.#info && entryOf(this.#info.level);
    if (!level || this.#info?.isPlayAnimate || this.upgrade || this.chat.about.kind !== 'full') return this.#show();
    void manager.handleIntimacyLevelUpgradeAnimationPlayed(this.#id);
    this.tip = '';
    this.upgrade = level;
    this.turn++;
    this.update();
  }

  #show() {
    const info = this.#info;
    if (!this.upgrade && !this.isSwapping) this.shown = info && { level: info.level, score: info.score };
    this.update();
  }

  readonly endUpgrade = () => {
    this.upgrade = undefined;
    this.isSwapping = true;
    this.update();
    this.after(SWAP, () => {
      this.isSwapping = false;
      this.#show();
    });
    void this.#showTip();
  };

  async #showTip() {
    const info = this.#info;
    if (!info?.level || this.chat.about.kind !== 'full') return;
    const relation = this.chat.part(ChatRelation);
    await relation?.known;
    const words = tipOf(info, relation?.isCloseFriend);
    if (this.closed || this.upgrade || !words) return;
    this.tip = words;
    this.turn++;
    this.update();
  }

  readonly hideTip = () => {
    this.tip = '';
    this.update();
  };
}

/** Levels count from 1. */
const entryOf = (level: number): IntimacyLevelModel | undefined =>
  DorvZTConfigManager.instance.intimacyLevelList[level - 1];

/** The same, with the last entry for all higher levels. */
const lastEntryOf = (level: number) => entryOf(Math.min(level, DorvZTConfigManager.instance.intimacyLevelList.length));

/** What stands on the badge; nothing before the two have begun. */
export function badgeOf(shown: Closeness | undefined) {
  const level = shown && lastEntryOf(shown.level);
  if (!level || shown.score <= 0) return;
  const isHighest = level === DorvZTConfigManager.instance.intimacyLevelList.at(-1);
  return isHighest || shown.score <= (level.nextScore ?? 0) ? { level, score: shown.score } : undefined;
}

export function tipOf({ level, score }: Closeness, isCloseFriend: boolean | undefined): string {
  const next = entryOf(level + 1);
  if (!next) return score < (lastEntryOf(level)?.nextScore ?? 0) ? '即将到达满值，亲密度永久保持' : '';
  const name = `L${next.level}【${next.title}】`;
  if (next.level !== FOR_CLOSE_FRIENDS) return `即将升温进入${name}，继续保持`;
  if (isCloseFriend === undefined) return '';
  return isCloseFriend ? `即将升温进入${name}，可免费交换微信` : `成为密友恋爱段位方能升级为${name}`;
}
