import { Dice } from './dice';
import type { Person } from './person';

export interface Topic {
  id: number;
  name: string;
  desc: string;
  /** 1: matchmakers only. */
  limit_role: 0 | 1;
}

export interface Comment {
  id: number;
  uid: number;
  text: string;
  /** Of the comment it answers, 0 for none. */
  replyTo: number;
  time: number;
  likes: Set<number>;
}

export interface Moment {
  id: number;
  uid: number;
  text: string;
  pictures: string[];
  topics: number[];
  location: string;
  /** Milliseconds since 1970. */
  time: number;
  likes: Set<number>;
  comments: Comment[];
}

const TOPIC_ROWS: [string, string, (0 | 1)?][] = [
  ['今天吃什么', '一日三餐，都是生活的样子'],
  ['周末去哪儿', '分享一个适合两个人去的地方'],
  ['想对你说', '写给还没遇见的那个人'],
  ['我家的小可爱', '猫猫狗狗和花花草草'],
  ['下班路上', '晚霞、晚风和晚饭'],
  ['牵手成功', '红娘月老的喜讯榜', 1],
];

export const topics: Topic[] = TOPIC_ROWS.map(([name, desc, limit_role = 0], i) => ({
  id: i + 1,
  name,
  desc,
  limit_role,
}));

/** Nickname, topic, number of pictures, text, then what others said about it. */
type Row = [nick: string, topic: number, pictures: number, text: string, ...comments: [nick: string, text: string][]];

const MOMENTS: Row[] = [
  [
    '苏念',
    5,
    2,
    '放学后绕到北山街，荷叶已经很高了。有个孩子问我，老师你怎么一个人散步呀。',
    ['陈默', '下次可以问问我有没有空。'],
    ['红娘晓月', '哎哟，我听见了什么？'],
  ],
  [
    '林小鹿',
    4,
    1,
    '年糕今天学会了开抽屉，偷走了我的发圈，还假装没事。',
    ['小雨不打伞', '请不要责怪它，建议再买一包发圈。'],
  ],
  [
    '陈默',
    1,
    1,
    '照着视频做了番茄牛腩，炖了两个小时，厨房是香的，人是饿的。',
    ['苏念', '看起来很成功！'],
    ['阿杰爱做饭', '出锅前加半勺糖，更好吃。'],
  ],
  [
    '橘子汽水',
    3,
    0,
    '希望你也喜欢坐公交车的最后一排，可以看很久的窗外，不说话也不尴尬。',
    ['丁一鸣', '我喜欢靠窗，可以让给你。'],
  ],
  [
    '顾北',
    5,
    1,
    '下夜班，天刚亮，早餐店的阿姨多给了我一个鸡蛋。今天也被照顾了。',
    ['方晴', '同行辛苦了，好好睡一觉。'],
  ],
  [
    '沈清欢',
    2,
    3,
    '栖霞山的枫叶红了三成，再等两周就刚好。有人一起吗？',
    ['丁一鸣', '无锡过去一小时，我可以。'],
    ['何以南', '合肥也不远。'],
  ],
  [
    '阿杰爱做饭',
    1,
    4,
    '今天的家常菜：蒸鱼、炒花蛤、蚝烙、紫菜汤。一个人吃四个菜，有点奢侈，也有点安静。',
    ['唐果', '我可以负责吃和夸。'],
    ['温如言', '蚝烙看起来太正宗了。'],
  ],
  ['江一舟', 2, 3, '东湖的日出，凌晨四点半出发，值得。', ['孟小七', '照片好好看，可以教教我怎么拍吗？']],
  [
    '小雨不打伞',
    4,
    2,
    '今天有只流浪的小橘做完手术醒来，第一件事是蹭我的手。它有家了，叫元宝。',
    ['赵长风', '你真好，元宝也真好。'],
    ['林小鹿', '元宝以后要胖胖的！'],
  ],
  ['赵长风', 3, 2, '海拔四千二，信号满格。想发消息的人还没有出现，先发给星星。', ['杜若', '这句话我想写进文章里。']],
  ['唐果', 3, 1, '小朋友送我一颗折纸星星，说许愿很灵。我许了一个小小的愿望，不告诉你们。'],
  ['周慕白', 5, 1, '颜料修复到第三十七天，那一抹青色终于回来了。等待是有用的。', ['许知意', '读起来像一首诗。']],
  [
    '宋暖',
    2,
    3,
    '退潮以后去赶海，捡到三个贝壳、一只很生气的小螃蟹。',
    ['韩东升', '螃蟹后来怎么样了？'],
    ['宋暖', '放回去啦，它还瞪了我一眼。'],
  ],
  [
    '韩东升',
    3,
    1,
    '书店来了位老先生，买了本旧诗集送给老伴，说是第五十个结婚纪念日。我给他包了书皮。',
    ['秦岚岚', '看得眼睛一热。'],
    ['梁静怡', '这才是想要的日子。'],
  ],
  ['许知意', 3, 0, '翻译一封一百年前的信，开头写着：今日无事，唯念你。'],
  ['魏然', 5, 1, '跑完十公里，在胡同口听见有人弹吉他，站着听完了一整首。', ['白露', '下次我唱，你弹。']],
  ['李小棠', 1, 2, '微辣、少麻、多冰粉。重庆人的温柔都在这句话里了。', ['小雨不打伞', '冰粉要双份！']],
  ['叶蓁蓁', 1, 1, '新买的茉莉花茶，第一泡给自己，第二泡留给路过的风。'],
  ['杜若', 2, 4, '在沙溪住了三天，每天只做一件事：看云。', ['程远', '贵州的云也不错，可以来对比一下。']],
  [
    '秦岚岚',
    3,
    0,
    '三十五岁，学会了换灯泡、做报表、一个人看电影。还想学会和另一个人好好吃早饭。',
    ['邵阳', '写得真好。'],
  ],
  ['白露', 5, 1, '回草原看妈妈，她说别急，好马都是慢慢驯的。'],
  [
    '方晴',
    5,
    1,
    '小病人出院，把最喜欢的贴纸贴在我的胸牌上。今天的我是一只恐龙医生。',
    ['程远', '恐龙医生好！'],
    ['唐果', '我们班小朋友一定会喜欢你。'],
  ],
  [
    '夏初见',
    2,
    2,
    '平江路下了点小雨，躲进一家糖水铺，老板娘放了首很老的歌。',
    ['红娘婉秋', '那家我也常去，桂花鸡头米好吃。'],
  ],
  ['石磊', 1, 2, '家里的杏子熟了，给同事分了三箱，还剩最甜的一小筐。', ['云朵朵', '用山歌换可以吗？']],
  ['贺兰山', 3, 1, '剪了一天葡萄枝，手上都是草木的味道。冬天埋土，春天再见。'],
  [
    '红娘晓月',
    6,
    2,
    '恭喜房间里认识的第三十六对新人领证！新娘说，是那晚他认真听她讲完了一整个故事。',
    ['苏念', '恭喜恭喜！'],
    ['月老老周', '晓月姐稳起！'],
  ],
  ['月老老周', 6, 1, '成都的小两口寄来喜糖，我分给今晚上麦的嘉宾，沾沾喜气。', ['赵长风', '我要两颗。']],
];

/** The newest first. */
export class Moments {
  readonly #all: Moment[] = [];
  #ids = 7000;

  constructor(people: Person[]) {
    const dice = new Dice('moments');
    const find = (nick: string) => people.find((person) => person.nick === nick);
    const hour = 3_600_000;
    let time = Date.now() - MOMENTS.length * 5 * hour;
    for (const [nick, topic, count, text, ...comments] of MOMENTS.toReversed()) {
      const author = find(nick);
      if (!author) continue;
      time += dice.int(3, 6) * hour;
      const moment = this.publish(author, { text, topics: [topic], time });
      moment.pictures = Array.from({ length: count }, (_, i) => `/sandbox/scene/${moment.id}-${i}.png`);
      for (const { id } of dice.some(people, dice.int(2, 14))) moment.likes.add(id);
      comments.forEach(([from, words], i) => {
        this.comment(moment, find(from)?.id ?? author.id, words, 0, time + (i + 1) * 600_000);
      });
    }
  }

  list(filter: (moment: Moment) => boolean = () => true): Moment[] {
    return this.#all.filter(filter);
  }

  get(id: number): Moment | undefined {
    return this.#all.find((moment) => moment.id === id);
  }

  publish(author: Person, post: Partial<Moment>): Moment {
    const moment: Moment = {
      id: ++this.#ids,
      uid: author.id,
      text: '',
      pictures: [],
      topics: [],
      location: author.location,
      time: Date.now(),
      likes: new Set(),
      comments: [],
      ...post,
    };
    this.#all.unshift(moment);
    return moment;
  }

  remove(id: number) {
    const at = this.#all.findIndex((moment) => moment.id === id);
    if (at >= 0) this.#all.splice(at, 1);
  }

  comment(moment: Moment, uid: number, text: string, replyTo = 0, time = Date.now()): Comment {
    const comment = { id: ++this.#ids, uid, text, replyTo, time, likes: new Set<number>() };
    moment.comments.push(comment);
    return comment;
  }
}
