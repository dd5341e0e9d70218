import type { Player } from './player';
import { look, type Spot } from './sight';

/** The players, and the buttons that each prefers, which would be reached too rarely by chance. */
export const PEOPLE: Record<string, RegExp> = {
  红娘晓月: /^(我要开播|开启直播|同意并继续|接受|连麦管理|一键邀请|推荐用户|邀请上麦|回原直播)/,
  陈默: /^(申请相亲|申请上麦|免费相亲)|红娘晓月/,
  苏念: /^(申请相亲|申请上麦|免费相亲)|红娘晓月/,
};

/** Interests. Each player has one for a while. */
const WISHES = [
  /视频通话|接听|开启视频|^(电话|通话)/,
  /礼物|赠送|送TA|充值|支付|购买|钻石|余额/,
  /专属|下麦|连麦|邀请/,
  /唱|点歌|聊天室|七人|语音/,
  /心愿|出价|成交|红包|竞/,
  /相亲吧|俱乐部|群|成员/,
  /动态|发布|评论|照片|拍摄|相册/,
  /匹配|配对|征婚|喜欢|打招呼/,
  /设置|编辑|资料|拉黑|举报|关注/,
];
/** Buttons that complete something. */
const ENDS =
  /^(发送|确[定认]|完成|提交|保存|继续|同意|立即|去相遇|下一步|我?知道了|开启直播|本机号码一键登录|申请|支付)/;

/** Links of notices and messages. `id`: of another user. */
const links = (id: number) =>
  `im_screen?target_id=${id} enter_room?live_user_id=${id} user_data_page?user_id=${id} group_screen?group_id=3001
  live_room/random/enter match_page marriage_corner blind_date_corner recommend/user_onlive friends_apply task_center
  open_room charge wallet exclusive_matchmaker dynamics/edit personal/edit?refresh_user=0&show_type=0`.split(/\s+/);

/**
 * Besides plain words there are edge cases: a lone space, emoji, markup, and a text of 160
 * characters.
 */
const WORDS = ['大家好', '1', '13800100021', '🌸🌸', '<b>a</b>', ' ', '很长的话'.repeat(40)];
const faultsFor = (user: string) => [
  { at: '/api/', code: 500, message: '服务器正在休息', times: 3 },
  { at: '/api/', delay: 3000, times: 4 },
  { at: '/api/', body: '<html>502</html>', times: 2 },
  { at: '/api/room/', code: 1, message: '房间服务没有回答', times: 2 },
  { at: '/api/room/', delay: 2500, times: 3 },
  { at: 'im', action: 'cut', user },
  { at: 'stream', action: 'cut', user },
  { at: 'stream', action: 'cutPeers', user },
  { at: 'conn', action: 'cut' },
];

/** Chooses a player's next act at random: the same for the same seed, as long as the player sees the same. */
export class Whims {
  #state: number;
  /** How often each button was touched: new ones come first. */
  readonly #touched = new Map<string, number>();
  readonly #wish: RegExp;

  constructor(
    readonly player: Player,
    readonly players: readonly Player[],
    seed: number,
  ) {
    // Zero must not become the state: multiplied, it would stay zero and each roll would be the
    // same. A seed of 0 or 2147483647 therefore starts at 1.
    this.#state = (seed * 48271) % 2147483647 || 1;
    // This roll is thrown away because it still grows in step with small seeds: about 0.085 for
    // seed 1 and 0.17 for seed 2. The next roll for seed 1 is about 0.601, and floor(0.601 × 9) =
    // 5 gives the sixth wish.
    this.#roll();
    this.#wish = this.#pick(WISHES);
  }

  /** From 0 to 1. */
  #roll() {
    // The product stays below 2 ** 53, so the remainder is exact.
    this.#state = (this.#state * 48271) % 2147483647;
    return this.#state / 2147483647;
  }

  between(from: number, to: number) {
    return Math.round(from + this.#roll() * (to - from));
  }

  /**
   * A roll stays below 1, so the index never reaches the length. The cast hides the `undefined`
   * that an empty list would give, so lists need at least one entry.
   */
  #pick<T>(list: readonly T[]) {
    return list[Math.floor(this.#roll() * list.length)] as T;
  }

  async next(): Promise<string> {
    const { state, id } = this.player;
    // One roll serves all the limits below, which add up: a player who is `here` goes back in 5%
    // of cases, swipes in the next 7%, and touches something in the remaining 83%.
    const roll = this.#roll();
    if (state === 'offline' && roll < 0.25) return 'online';
    if (state === 'hidden') return roll < 0.5 ? 'show' : 'wait 1';
    if (state === 'away') return roll < 0.5 ? 'return' : 'wait 1';
    if (state === 'here') {
      if (roll < 0.05) return 'back';
      if (roll < 0.12) return this.#swipe();
      if (roll < 0.14) return this.#pick(['reload', 'away', 'hide', 'offline']);
      if (roll < 0.15) return this.#follow();
      if (roll < 0.17) return `fail ${JSON.stringify(this.#pick(faultsFor(String(id))))}`;
    }
    return this.#touch();
  }

  #follow() {
    // Compares names, not objects, since two windows can belong to one user and the link should
    // lead to somebody else.
    const others = this.players.filter(({ name }) => name !== this.player.name);
    return `follow ${this.#pick(links(this.#pick(others).id))}`;
  }

  #swipe() {
    // Both numbers are drawn though each path uses just one. The first path starts at x = 4, at
    // the left edge, where a swipe counts as the back key.
    const [x, y] = [this.between(20, 350), this.between(150, 650)];
    return `swipe ${this.#pick([`4,${y},320,${y}`, `320,${y},40,${y}`, `${x},650,${x},200`, `${x},250,${x},650`])}`;
  }

  async #touch(): Promise<string> {
    const { spots } = await this.player.page.evaluate(look);
    const anywhere = `point ${this.between(0, 374)},${this.between(40, 800)}`;
    if (!spots.length || this.#roll() < 0.04) return anywhere;
    // Spots win in proportion to their weight. With weights 8, 1 and 1 and a roll of 0.85, the
    // mark starts at 8.5, falls to 0.5 and then to -0.5, so the second spot wins. Weights must not
    // change meanwhile, which is why the touch is counted only afterwards.
    let mark = this.#roll() * spots.reduce((sum, one) => sum + this.#weigh(one), 0);
    const isMarked = (one: Spot) => {
      mark -= this.#weigh(one);
      return mark <= 0;
    };
    // Rounding may leave the mark just above zero after the last spot; the first one then stands
    // in.
    const spot = spots.find(isMarked) ?? (spots[0] as Spot);
    this.#touched.set(spot.label, (this.#touched.get(spot.label) ?? 0) + 1);
    if (spot.isFrame) return anywhere;
    const place = `"${spot.label}" @${spot.x},${spot.y}`;
    if (spot.isField) return `type ${place} ${this.#pick([...WORDS, `悄悄话${this.between(100, 999)}`])}`;
    return this.player.isHasty ? `twice ${this.between(400, 1500)} ${place}` : `tap ${place}`;
  }

  /**
   * Preferred labels wear off slowly and others fast: after nine touches, 8 becomes about 4, but 1
   * about 0.16. Labels that complete something keep their 8, unless they are also preferred,
   * because that test comes first.
   */
  #weigh({ label }: Spot) {
    const times = 1 + (this.#touched.get(label) ?? 0);
    if (PEOPLE[this.player.name]?.test(label) || this.#wish.test(label)) return 8 / times ** 0.3;
    if (ENDS.test(label)) return 8;
    return (label === '残忍离开' ? 0.02 : 1) / times ** 0.8;
  }
}
