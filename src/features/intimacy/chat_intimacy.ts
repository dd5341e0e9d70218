import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilTold } from '#/control/until_told';
import { ChatFeature } from '#/features/chat/chat_feature';
import { ChatRelation } from '#/features/chat/relation/chat_relation';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { IntimacyLevelModel } from '#/model/level';
import type { IntimacyInfo } from '#/model/user_details';
import { type IntimacyListener, IntimacyManager } from './intimacy_manager';

type Closeness = Pick<IntimacyInfo, 'level' | 'score'>;

/** Milliseconds in which the badge of the old level shrinks, and that of the new one grows. */
export const SWAP = 1000;
/** Here numbers can be exchanged, and only close friends come so far. */
const FOR_CLOSE_FRIENDS = 4;

const manager = IntimacyManager.instance;

/** How close the woman and the man of a chat are, and what that brings them. */
export class ChatIntimacy extends ChatFeature {
  /** What the badge shows: the old level until the animation of the new one has ended. */
  shown?: Closeness;
  isSwapping = false;
  /** The level whose animation plays. */
  upgrade?: { readonly level?: IntimacyLevelModel };
  /** What the next level brings: shown for a moment. */
  tip = '';
  /** Rises with each of the two, which then begins anew. */
  turn = 0;
  /** What a woman gets who reaches the next level in time. */
  reward?: { readonly next: IntimacyLevelModel; readonly seconds: number };

  override onInit() {
    if (!this.isPair) return;
    this.shown = manager.getCachedCurrentIntimacyInfoWithTargetUser(this.#id);
    this.atClose(manager.register(this.#id, this.#listener()));
    this.listen('get_relation_level', () => void this.#learn());
  }

  /** Two of one gender have nothing of all this. */
  get isPair(): boolean {
    const [mine, theirs] = [Dadavav.instance.currentLogonUser?.gender, this.chat.user?.gender];
    return !!mine && !!theirs && mine !== theirs && !this.chat.isOfficial;
  }

  get #id() {
    return this.chat.user?.id ?? 0;
  }

  /** A half chat has room for the reward only. */
  #listener(): IntimacyListener {
    const isForHer = Dadavav.instance.currentLogonUser?.gender === Gender.female;
    return {
      ...(isForHer && {
        onIntimacyRewardExpireTick: (next, seconds) => {
          this.reward = seconds > 0 && (next.level ?? 0) < FOR_CLOSE_FRIENDS ? { next, seconds } : undefined;
          this.update();
        },
      }),
      ...(this.chat.about.kind === 'full' && {
        onIntimacyScoreChanged: (level, score) => this.#follow({ level, score }),
        onIntimacyUpgradeAnimation: (_, level) => this.#play(level),
        onIntimacyUpgradeAnimationCompleted: (level, score) => this.#swap({ level, score }),
      }),
    };
  }

  override async onOpened() {
    if (this.isPair) await this.#load();
  }

  async #load() {
    const info = await this.#learn();
    if (info) await this.#showTip(info);
  }

  /** Nothing where a new level shows itself. */
  async #learn() {
    const info = await untilTold(this, () => manager.queryIntimacyWithUser(this.#id, { forceUpdate: true }));
    if (!info || manager.resumeTriggerAllValidListener(this.#id)) return;
    this.#follow(info);
    return info;
  }

  #follow({ level, score }: Closeness) {
    if (!this.upgrade && !this.isSwapping) this.shown = { level, score };
    this.update();
  }

  #play(level?: IntimacyLevelModel) {
    void manager.handleIntimacyLevelUpgradeAnimationPlayed(this.#id);
    this.tip = '';
    this.upgrade = { level };
    this.turn++;
    this.update();
  }

  readonly endUpgrade = async () => {
    this.upgrade = undefined;
    this.update();
    await manager.handleIntimacyUpgradeAnimationCompleted(this.#id);
    if (!this.closed) await this.#load();
  };

  #swap(reached: Closeness) {
    this.isSwapping = true;
    this.update();
    this.after(SWAP, () => {
      this.isSwapping = false;
      this.#follow(manager.getCachedCurrentIntimacyInfoWithTargetUser(this.#id) ?? reached);
    });
  }

  async #showTip(info: IntimacyInfo) {
    if (info.level <= 0 || this.chat.about.kind !== 'full') return;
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

/** The level's entry in the configuration. Whoever is above all of them stays on the last. */
function levelOf({ level }: Closeness): IntimacyLevelModel | undefined {
  const { intimacyLevelList: levels } = DorvZTConfigManager.instance;
  return levels[Math.min(level, levels.length) - 1];
}

/** What stands on the badge; nothing before the two have begun. */
export function badgeOf(shown: Closeness | undefined) {
  const level = shown && levelOf(shown);
  if (!level || shown.score <= 0) return;
  const isHighest = level === DorvZTConfigManager.instance.intimacyLevelList.at(-1);
  return isHighest || shown.score <= (level.nextScore ?? 0) ? { level, score: shown.score } : undefined;
}

export function tipOf(info: Closeness, isCloseFriend: boolean | undefined): string {
  const next = DorvZTConfigManager.instance.intimacyLevelList[info.level];
  if (!next) return info.score < (levelOf(info)?.nextScore ?? 0) ? '即将到达满值，亲密度永久保持' : '';
  const name = `L${next.level}【${next.title}】`;
  if (next.level !== FOR_CLOSE_FRIENDS) return `即将升温进入${name}，继续保持`;
  if (isCloseFriend === undefined) return '';
  return isCloseFriend ? `即将升温进入${name}，可免费交换微信` : `成为密友恋爱段位方能升级为${name}`;
}
