const icon = (name: string) => `/sandbox/icon/${name}.png`;

/** Title, score, picture, description, yuan for the woman, and what else it brings. */
const LEVELS = (
  [
    ['相识', 1, 'seedling', '打过招呼，有缘认识你', 1, '专属标志'],
    ['好感', 8, 'sunflower', '聊得来，想多说几句', 2, '专属标志'],
    ['心动', 100, 'growing-heart', '开始期待对方的消息', 5, '专属标志'],
    ['暧昧', 300, 'sparkling-heart', '就差一句表白了', 0, '免费交换微信'],
    ['热恋', 1000, 'heart-on-fire', '一天不见就想念', 0, '专属标志'],
    ['相守', 3000, 'ring', '把以后说成我们', 0, '专属标志'],
  ] as const
).map(([title, score, picture, desc, yuan, brings]) => ({ title, score, picture, desc, yuan, brings }));
const HIGHEST = 10_000;

const levelsFor = (isWoman: boolean) =>
  LEVELS.map(({ title, score, picture, desc, yuan, brings }, i) => {
    const isPaid = isWoman && yuan > 0;
    return {
      level: i + 1,
      score,
      next_score: LEVELS[i + 1]?.score ?? HIGHEST,
      icon: icon(picture),
      title,
      desc,
      message_prefix: isPaid ? '，获得' : '，解锁',
      message: isPaid ? `${yuan}元` : brings,
      message_suffix: isPaid ? '红包' : '',
      condition: `心动值达到${score}即可领取`,
      reward_name: isPaid ? '奖励' : `解锁${brings}`,
      reward_icon: isPaid ? icon('red-envelope') : '',
      reward_value: isPaid ? `${yuan}元` : '',
    };
  });

/** How close a woman and a man can become. Women are paid for the first levels. */
export const intimacyLevels = {
  female_intimacy_level: levelsFor(true),
  male_intimacy_level: levelsFor(false),
};

export const levelAt = (score: number) => LEVELS.filter((level) => score >= level.score).length;

/** In yuan, for the woman who reaches it in time. */
export const rewardOf = (level: number): number => LEVELS[level - 1]?.yuan ?? 0;
