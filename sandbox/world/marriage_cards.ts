import { refuse } from '../refusal';
import { after, REVIEW } from './after';
import { dayOf, isCertified, type Person } from './person';

const Status = { published: 1, inReview: 2, refused: 3 } as const;

export interface MarriageCard {
  id: number;
  uid: number;
  /** Addresses joined by commas. */
  pictures: string;
  aboutMe: string;
  aboutYou: string;
  status: (typeof Status)[keyof typeof Status];
  time: number;
  views: number;
}

interface Swipe {
  from: number;
  to: number;
  liked: boolean;
  time: number;
}

const CARDS = { forEverybody: 10, whenCertified: 12, forPublishing: 5 };
/** New cards come at noon. */
const NOON = 12 * 3_600_000;
const cardDay = (time = Date.now()) => dayOf(time - NOON);

/** The cards, and who swiped them which way. */
export class MarriageCards {
  readonly #cards = new Map<number, MarriageCard>();
  readonly #swipes: Swipe[] = [];
  /** The day on which a user has published a card, which allows more swipes. */
  readonly #thanked = new Map<number, string>();
  /** Pairs in which one has greeted the other because of the card. */
  readonly #greeted = new Set<string>();
  #ids = 0;

  constructor(people: Person[]) {
    for (const person of people) if (!person.role) this.#put(person.id, cardOf(person), Status.published);
  }

  get(uid: number): MarriageCard | undefined {
    return this.#cards.get(uid);
  }

  /** All published cards, always in the same order. */
  published(): MarriageCard[] {
    return [...this.#cards.values()].filter(({ status }) => status === Status.published);
  }

  publish(uid: number, card: Pick<MarriageCard, 'pictures' | 'aboutMe' | 'aboutYou'>, forMore: boolean) {
    if (this.#cards.get(uid)?.status === Status.inReview) throw refuse(1802, '征婚卡正在审核中，请耐心等待');
    if (!card.pictures) throw refuse(1803, '请上传生活照');
    const published = this.#put(uid, card, Status.inReview);
    if (forMore) this.#thanked.set(uid, cardDay());
    after(REVIEW, () => {
      if (published.status === Status.inReview) published.status = Status.published;
    });
  }

  /** The result of a review. */
  judge(uid: number, isFine: boolean) {
    const card = this.#cards.get(uid);
    if (card) card.status = isFine ? Status.published : Status.refused;
  }

  remove(uid: number, id: number) {
    if (this.#cards.get(uid)?.id !== id) throw refuse(1804, '征婚卡不存在');
    this.#cards.delete(uid);
  }

  /** How many cards a person can swipe a day. */
  quota(person: Person): number {
    const more = isCertified(person) ? CARDS.whenCertified : 0;
    return CARDS.forEverybody + more + (this.#thanked.get(person.id) === cardDay() ? CARDS.forPublishing : 0);
  }

  swipe(me: Person, to: number, liked: boolean) {
    if (this.hasSwiped(me.id, to)) throw refuse(1805, '你已经看过这张征婚卡了');
    if (this.swipedToday(me.id).length >= this.quota(me)) throw refuse(1806, '今天的推荐嘉宾看完了，明天再来吧');
    this.#swipes.push({ from: me.id, to, liked, time: Date.now() });
    const card = this.#cards.get(to);
    if (card) card.views++;
  }

  hasSwiped(from: number, to: number): boolean {
    return this.#swipes.some((swipe) => swipe.from === from && swipe.to === to);
  }

  swipedToday(uid: number): Swipe[] {
    return this.#swipes.filter(({ from, time }) => from === uid && cardDay(time) === cardDay());
  }

  /** The likes of a user's card, the latest first. */
  likes(uid: number): Swipe[] {
    return this.#swipes.filter(({ to, liked }) => to === uid && liked).reverse();
  }

  /** True once for each pair. */
  greet(from: number, to: number): boolean {
    const pair = `${from} ${to}`;
    const isFirst = !this.#greeted.has(pair);
    this.#greeted.add(pair);
    return isFirst;
  }

  #put(uid: number, card: Pick<MarriageCard, 'pictures' | 'aboutMe' | 'aboutYou'>, status: MarriageCard['status']) {
    const made = { ...card, id: ++this.#ids, uid, status, time: Date.now(), views: 0 };
    this.#cards.set(uid, made);
    return made;
  }
}

const cardOf = ({ albums, friend_voice, friend_introduce }: Person) => ({
  pictures: (albums as string[]).join(','),
  aboutMe: String(friend_voice),
  aboutYou: String(friend_introduce),
});
