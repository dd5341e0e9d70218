import { Faults } from '../faults';
import { Bonds } from './bonds';
import { Dice } from './dice';
import { Money } from './money';
import { makePerson, newcomer, type Person } from './person';
import { GUESTS, MATCHMAKERS, type Row } from './sample_people';

export type { Person } from './person';

/** What a restart of the server takes along, so that nobody has to log in again. */
export interface Memory {
  people: Person[];
  sessions: [string, number][];
  tokens: [string, number][];
}

const FIRST_ID = 100001;
const FIRST_NEW_ID = 200001;

/** All that the stand-in services know. It lives in memory and begins anew with every start. */
export class World {
  readonly people = new Map<number, Person>();
  readonly faults = new Faults();
  readonly money = new Money();
  readonly likes = new Bonds();
  readonly follows = new Bonds();
  readonly visits = new Bonds();
  readonly blocks = new Bonds();

  readonly #sessions = new Map<string, number>();
  readonly #tokens = new Map<string, number>();

  constructor() {
    const settle = (row: Row, i: number, role: 0 | 1) =>
      this.people.set(FIRST_ID + i, makePerson(FIRST_ID + i, row, role));
    MATCHMAKERS.forEach((row, i) => void settle(row, i, 1));
    GUESTS.forEach((row, i) => void settle(row, MATCHMAKERS.length + i, 0));
    this.#mingle();
  }

  get guests(): Person[] {
    return [...this.people.values()].filter((person) => !person.role);
  }

  named(nick: string): Person | undefined {
    return [...this.people.values()].find((person) => person.nick === nick);
  }

  /** Somebody new, who hasn't said anything but a name yet. */
  register(nick: string, gender: Person['gender'] = 0): Person {
    const id = Math.max(FIRST_NEW_ID - 1, ...this.people.keys()) + 1;
    const person = newcomer(id, nick, gender);
    this.people.set(id, person);
    return person;
  }

  /** A new session with which this person's app makes its requests. */
  logIn(id: number): string {
    const session = crypto.randomUUID();
    this.#sessions.set(session, id);
    return session;
  }

  logOut(session: string) {
    this.#sessions.delete(session);
  }

  personOfSession(session: string): Person | undefined {
    return this.people.get(this.#sessions.get(session) ?? 0);
  }

  /** A new token with which this person's app enters the message services. */
  issueToken(id: number): string {
    const token = crypto.randomUUID();
    this.#tokens.set(token, id);
    return token;
  }

  personOfToken(token: string): Person | undefined {
    return this.people.get(this.#tokens.get(token) ?? 0);
  }

  remember(): Memory {
    return {
      people: [...this.people.values()].filter(({ id }) => id >= FIRST_NEW_ID),
      sessions: [...this.#sessions],
      tokens: [...this.#tokens],
    };
  }

  recall({ people, sessions, tokens }: Memory) {
    for (const person of people) this.people.set(person.id, person);
    for (const [session, id] of sessions) this.#sessions.set(session, id);
    for (const [token, id] of tokens) this.#tokens.set(token, id);
  }

  /** A world in which nobody knows anybody would be a sad place. */
  #mingle() {
    const dice = new Dice('mingle');
    const everybody = [...this.people.values()];
    for (const { id, gender } of everybody) {
      const others = everybody.filter((other) => other.gender !== gender);
      for (const other of dice.some(others, 6)) this.follows.set(id, other.id);
      for (const other of dice.some(others, 5)) this.likes.set(id, other.id);
      for (const other of dice.some(others, 8)) this.visits.set(id, other.id);
    }
  }
}
