import { settings } from '#/config/settings';

const LINES = `
苏念 | 27岁 · 杭州 · 教师 | 周末喜欢绕着西湖散步，想找一个愿意慢慢说话的人。
林小鹿 | 25岁 · 杭州 · 设计 | 画画、种薄荷、养了一只叫年糕的猫。
陈默 | 30岁 · 杭州 · 研发 | 话不多，但会记得你说过的每件小事。
橘子汽水 | 24岁 · 上海 · 编辑 | 生活有点酸，我负责加糖。
顾北 | 32岁 · 上海 · 医生 | 值完夜班最想吃一碗热馄饨，最好有人一起。
沈清欢 | 29岁 · 南京 · 护士 | 人间有味是清欢，想和你去看一次栖霞山的红叶。
阿杰爱做饭 | 33岁 · 深圳 · 餐饮 | 会做三十八道潮汕菜，还差一个坐在对面的人。
温如言 | 28岁 · 广州 · 审计 | 对数字认真，对感情也认真。
江一舟 | 29岁 · 武汉 · 摄影 | 拍过很多别人的婚礼，想开始拍我们的日常。
小雨不打伞 | 26岁 · 成都 · 宠物医疗 | 每天被毛孩子治愈，也想被你治愈。`;

/** Some of the sample world's people. */
export const people = LINES.trim()
  .split('\n')
  .map((line, i) => {
    const [name = '', place = '', words = ''] = line.split(' | ');
    return { name, place, words, portrait: `${settings.server}/sandbox/portrait/${100021 + i}.png` };
  });

export type Sample = (typeof people)[number];
export const person = (i: number) => people[i % people.length] as Sample;
