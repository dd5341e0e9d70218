import { Dice } from './dice';
import type { Person } from './person';
import { pictureOf, sampleMoments } from './sample_moments';

const HOUR = 3_600_000;

export interface Topic {
  id: number;
  name: string;
  picture: string;
  desc: string;
  /** 1: matchmakers only, 2: closed. */
  limit_role: 0 | 1 | 2;
  /** How often its page was opened. */
  clicks: number;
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
  /** Empty if the author hides it. */
  location: string;
  /** Milliseconds since 1970. */
  time: number;
  likes: Set<number>;
  /** Who followed the author because of it. */
  follows: Set<number>;
  /** How often others have looked at it. */
  visits: number;
  /** The oldest first. */
  comments: Comment[];
  /** Where it is kept on top: 2 the recommended moments, 3 its topic. `deadline` is in seconds. */
  sticks: { level: 2 | 3; deadline: number }[];
}

/** Tells a user of a like or comment. */
export interface Notice {
  to: number;
  from: number;
  moment: Moment;
  /** 0: a comment, 1: an answer to a comment, 3: a like of the moment, 4: a like of a comment. */
  kind: 0 | 1 | 3 | 4;
  text: string;
  /** Milliseconds since 1970. */
  time: number;
}

/** Name, picture, description, and `limit_role`. */
const TOPIC_ROWS: [string, string, string, (0 | 1 | 2)?][] = [
  ['今天吃什么', 'steaming-bowl~chopsticks', '一日三餐，都是生活的样子'],
  ['周末去哪儿', 'path', '分享一个适合两个人去的地方'],
  ['想对你说', 'love-letter~fountain-pen', '写给还没遇见的那个人'],
  ['我家的小可爱', 'dog-face~cat-face', '猫猫狗狗和花花草草'],
  ['下班路上', 'lake', '晚霞、晚风和晚饭'],
  ['牵手成功', 'wedding~bouquet', '红娘月老的喜讯榜', 1],
  ['家乡的味道', 'dumpling~jar', '走得再远，胃都认得路'],
  ['一起动起来', 'running-shoe~badminton', '跑步、打球、爬山，出点汗'],
  ['手艺人', 'yarn~scissors', '自己做的，不管好不好看'],
  ['最近在看', 'books~popcorn', '书、电影，还有追到半夜的剧'],
  ['中秋赏月', 'full-moon~moon-cake', '活动已经结束啦', 2],
];

/** The topic of the matchmakers. */
const GOOD_NEWS = 6;

const sampleTopics: Topic[] = TOPIC_ROWS.map(([name, picture, desc, limit_role = 0], i) => ({
  id: i + 1,
  name,
  picture: pictureOf(picture, 'topic'),
  desc,
  limit_role,
  clicks: 0,
}));

/** The newest first. */
export class Moments {
  /** Including those that users have created. */
  readonly topics: Topic[] = sampleTopics.map((topic) => ({ ...topic }));
  /** Called for each new one. */
  onNotice: (notice: Notice) => void = () => {};
  readonly #all: Moment[] = [];
  readonly #notices: Notice[] = [];
  #ids = 7000;

  constructor(people: Person[]) {
    const dice = new Dice('moments');
    const find = (nick: string) => people.find((person) => person.nick === nick);
    const now = Date.now();
    const samples = sampleMoments(dice);
    for (const [i, { nick, topics, pictures, text, comments }] of [...samples.entries()].reverse()) {
      const author = find(nick);
      if (!author) continue;
      const age = Math.round(0.4 * HOUR * (i + 1) ** 1.35);
      const location = dice.chance(0.6) ? author.location : '';
      const moment = this.publish(author, { text, topics, location, time: now - age });
      moment.pictures = pictures.map((name, at) => pictureOf(name, `${moment.id}-${at}`));
      for (const { id } of dice.some(people, dice.int(1, 6) ** 2 + comments.length)) moment.likes.add(id);
      comments.forEach((comment, at) => {
        const uid = find(comment.nick)?.id ?? author.id;
        const answered = uid === author.id ? moment.comments.findLast((one) => one.uid !== uid)?.id : undefined;
        const time = now - age + Math.round((age * (at + 1)) / (comments.length + 2));
        const { likes } = this.comment(moment, uid, comment.text, answered, time);
        for (const { id } of dice.some(people, dice.int(0, 5))) likes.add(id);
      });
    }
    const deadline = Math.floor(now / 1000) + 2 * 86_400;
    const news = this.#all.find(({ topics }) => topics.includes(GOOD_NEWS));
    this.#all[0]?.sticks.push({ level: 2, deadline });
    news?.sticks.push({ level: 3, deadline });
  }

  /** The topic of this name, made if there is none. */
  topicOf(name: string): Topic {
    const known = this.topics.find((one) => one.name === name);
    if (known) return known;
    const id = this.topics.length + 1;
    const topic: Topic = {
      id,
      name,
      picture: pictureOf('sparkles~speech-balloon', `${id}`),
      desc: '',
      limit_role: 0,
      clicks: 0,
    };
    this.topics.push(topic);
    return topic;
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
      visits: 0,
      comments: [],
      sticks: [],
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
    if (notice.to === notice.from) return;
    this.#notices.push(notice);
    this.onNotice(notice);
  }
}
