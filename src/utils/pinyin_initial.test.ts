import { expect, test } from 'vitest';
import { pinyinInitial } from './pinyin_initial';

test('names stand under the first letter of their pinyin', () => {
  const groups = {
    A: ['澳门', '安道尔'],
    B: ['巴西', '冰岛'],
    C: ['朝鲜'],
    D: ['德国'],
    E: ['俄罗斯', '厄瓜多尔'],
    F: ['法国', '芬兰'],
    G: ['哥伦比亚', 'guam'],
    H: ['韩国'],
    J: ['加拿大', '吉布提', '柬埔寨'],
    K: ['卡塔尔', '科威特'],
    L: ['老挝', '卢森堡'],
    M: ['马来西亚', '缅甸'],
    N: ['南非', '挪威'],
    O: ['欧洲'],
    P: ['葡萄牙', '帕劳'],
    Q: ['乔治亚'],
    R: ['日本', '瑞士'],
    S: ['圣马力诺', '塞尔维亚', '斯洛伐克'],
    T: ['泰国', '土耳其'],
    W: ['乌克兰', '委内瑞拉'],
    X: ['新加坡', '匈牙利'],
    Y: ['英国', '伊朗'],
    Z: ['中国大陆', '赞比亚', '智利'],
    '#': ['1号', '（其他）', ''],
  };
  for (const [letter, names] of Object.entries(groups))
    expect(names.map((name) => [name, pinyinInitial(name)])).toEqual(names.map((name) => [name, letter]));
});
