import type { Person } from './person';

export interface Club {
  gid: number;
  name: string;
  desc: string;
  location: string;
  owner: number;
  /** 2 the owner, 1 an administrator, 0 a member. */
  members: Map<number, 0 | 1 | 2>;
  applicants: Map<number, number>;
}

type Row = [name: string, owner: string, location: string, desc: string];

const CLUBS: Row[] = [
  ['西湖边的单身朋友', '红娘晓月', '浙江·杭州', '周末一起散步喝茶，慢慢认识，认真交往。'],
  ['蓉城火锅相亲吧', '月老老周', '四川·成都', '先吃火锅再谈恋爱，不能吃辣的可以选鸳鸯锅。'],
  ['江城夜跑小分队', '红娘小满', '湖北·武汉', '东湖绿道五公里，跑着跑着就有话聊了。'],
  ['泉城实在人', '红娘春丽', '山东·济南', '不玩虚的，想成家的都来坐坐。'],
  ['羊城饮茶局', '月老阿诚', '广东·广州', '一盅两件，倾下偈，识个朋友先。'],
  ['冰城热炕头', '红娘雪梅', '黑龙江·哈尔滨', '天冷人暖，进来唠唠家常。'],
  ['爱看书的人不孤单', '红娘静姝', '上海·浦东新区', '每周共读一本书，也许读到同一页的就是他。'],
  ['三十加也刚刚好', '红娘佳慧', '河南·郑州', '不催不赶，遇见的时候就是最好的时候。'],
];

export function sampleClubs(people: Person[]): Club[] {
  return CLUBS.map(([name, ownerNick, location, desc], i) => {
    const owner = people.find((person) => person.nick === ownerNick)?.id ?? 0;
    const province = location.split('·')[0] ?? '';
    const guests = people.filter((person) => !person.role);
    const near = guests.filter((person) => person.location.startsWith(province));
    const others = guests.filter((_, at) => at % CLUBS.length === i);
    const members = new Map<number, 0 | 1 | 2>([[owner, 2]]);
    for (const { id } of [...near, ...others]) members.set(id, members.size === 1 ? 1 : 0);
    return { gid: 3001 + i, name, desc, location, owner, members, applicants: new Map() };
  });
}
