import { Dice } from './dice';
import type { Person } from './person';
import { MOMENTS } from './sample_moments';

const HOUR = 3_600_000;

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
  /** Who followed the author because of it. */
  follows: Set<number>;
  comments: Comment[];
}

/** Tells somebody that another cared for what they shared. */
export interface Notice {
  to: number;
  from: number;
  moment: Moment;
  /** 0 a comment, 1 an answer to one, 3 likes the moment, 4 a comment. */
  kind: 0 | 1 | 3 | 4;
  text: string;
  /** Milliseconds since 1970. */
  time: number;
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

/** The newest first. */
export class Moments {
  readonly #all: Moment[] = [];
  readonly #notices: Notice[] = [];
  #ids = 7000;

  constructor(people: Person[]) {
    const dice = new Dice('moments');
    const find = (nick?: string) => people.find((person) => person.nick === nick);
    const posts = MOMENTS.trim().split(/\n(?! )/);
    posts.toReversed().forEach((post, i) => {
      const [first = '', ...comments] = post.split('\n');
      const [nick, topic, count, text] = first.split(' | ');
      const author = find(nick);
      if (!author) return;
      const time = Date.now() - (posts.length - i) * 5 * HOUR + dice.int(0, 4) * HOUR;
      const moment = this.publish(author, { text, topics: [Number(topic)], time });
      moment.pictures = Array.from({ length: Number(count) }, (_, at) => `/sandbox/scene/${moment.id}-${at}.png`);
      for (const { id } of dice.some(people, dice.int(2, 14))) moment.likes.add(id);
      comments.forEach((line, at) => {
        const [from, words = ''] = line.trim().split('：');
        this.comment(moment, find(from)?.id ?? author.id, words, 0, time + (at + 1) * 600_000);
      });
    });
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
      follows: new Set(),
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
    const answered = moment.comments.find((one) => one.id === replyTo);
    if (answered) this.#notify({ to: answered.uid, from: uid, moment, kind: 1, text, time });
    else this.#notify({ to: moment.uid, from: uid, moment, kind: 0, text, time });
    return comment;
  }

  /** Likes a moment or one of its comments, or takes the like back. */
  like(moment: Moment, uid: number, on = true, comment?: Comment) {
    const { likes, uid: to } = comment ?? moment;
    if (on && !likes.has(uid))
      this.#notify({ to, from: uid, moment, kind: comment ? 4 : 3, text: '', time: Date.now() });
    if (on) likes.add(uid);
    else likes.delete(uid);
  }

  /** The newest first. */
  noticesFor(uid: number): Notice[] {
    return this.#notices.filter(({ to, moment }) => to === uid && this.#all.includes(moment)).reverse();
  }

  #notify(notice: Notice) {
    if (notice.to !== notice.from) this.#notices.push(notice);
  }
}
