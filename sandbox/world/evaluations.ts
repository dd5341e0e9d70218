import { Dice } from './dice';
import { dateTime, type Person } from './person';

export interface Evaluation {
  id: number;
  matchmaker: number;
  from: number;
  /** 1 satisfied, 2 not. */
  type: number;
  opportunity: number;
  liveId: string;
  /** On the mic, in seconds. */
  duration: number;
  text: string;
  labels: number[];
  time: number;
}

const DAY = 86_400_000;
const PERIOD = 30 * DAY;

const titles: Record<number, string[]> = {
  1: ['亲切耐心', '幽默风趣', '牵线认真', '声音好听', '懂得倾听', '气氛温暖'],
  2: ['不太理人', '节奏太快', '偏心嘉宾', '总催礼物', '经常离开'],
};
export const labels = Object.entries(titles).flatMap(([type, list]) =>
  list.map((title, i) => ({ id: Number(type) * 100 + i, title, type: Number(type) })),
);

const WORDS = [
  '主持得很用心，帮我打开了话题。',
  '第一次上麦很紧张，多亏她一直鼓励。',
  '认识了聊得来的人，谢谢红娘。',
  '很会照顾每个人的感受。',
  '',
  '',
];

/** What guests think of matchmakers. */
export class Evaluations {
  readonly #all: Evaluation[] = [];

  constructor(people: Person[]) {
    const dice = new Dice('evaluations');
    const guests = people.filter(({ role }) => !role);
    for (const { id } of people.filter(({ role }) => role))
      for (const guest of dice.some(guests, dice.int(12, 40))) {
        const type = dice.chance(0.9) ? 1 : 2;
        const given = labels.filter((label) => label.type === type).map((label) => label.id);
        this.add({
          ...{ matchmaker: id, from: guest.id, type, opportunity: 1, liveId: '', duration: dice.int(60, 1800) },
          text: type === 1 ? dice.pick(WORDS) : '',
          labels: dice.some(given, dice.int(1, 3)),
          time: Date.now() - dice.int(2 * 3600, 25 * 86_400) * 1000,
        });
      }
    this.#all.sort((a, b) => a.time - b.time);
  }

  add(evaluation: Omit<Evaluation, 'id'>) {
    this.#all.push({ ...evaluation, id: this.#all.length + 1 });
  }

  /** The newest first. */
  of(matchmaker: number): Evaluation[] {
    return this.#all.filter((one) => one.matchmaker === matchmaker).reverse();
  }

  /** A guest can evaluate each matchmaker once a day. */
  may(from: number, matchmaker: number): boolean {
    return from !== matchmaker && !this.of(matchmaker).some((one) => one.from === from && Date.now() - one.time < DAY);
  }

  score(matchmaker: number) {
    const now = Date.now();
    const lately = this.of(matchmaker).filter(({ time }) => now - time < PERIOD);
    const good = lately.filter(({ type }) => type === 1).length;
    const bad = lately.length - good;
    return {
      /** In hundredths. */
      score: lately.length ? Math.max(0, good - 2 * bad) * 100 : -1,
      good_rate: lately.length ? Math.round((100 * good) / lately.length) : -1,
      begin_time: dateTime(now - PERIOD).slice(0, 10),
      end_time: dateTime(now).slice(0, 10),
      label_list: counted(lately),
    };
  }

  /** The newest day first. */
  byDay(matchmaker: number) {
    const all = this.of(matchmaker);
    const day = ({ time }: Evaluation) => dateTime(time).slice(0, 10);
    return [...new Set(all.map(day))].map((date) => {
      const list = all.filter((one) => day(one) === date);
      const num = (type: number) => list.filter((one) => one.type === type).length;
      return { date, good_num: num(1), bad_num: num(2), label_list: counted(list) };
    });
  }
}

/** The labels that were given, the most frequent first. */
const counted = (list: Evaluation[]) =>
  labels
    .map((label) => ({ ...label, num: list.filter((one) => one.labels.includes(label.id)).length }))
    .filter(({ num }) => num)
    .sort((a, b) => b.num - a.num);
