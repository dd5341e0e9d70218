/** Somebody of the sample world, or somebody who registered. */
export interface Person {
  id: number;
  nick: string;
  /** 1 female, 2 male. */
  gender: 1 | 2;
}

/** All that the stand-in services know. It lives in memory and begins anew with every start. */
export class World {
  readonly people = new Map<number, Person>();
  readonly #tokens = new Map<string, number>();

  /** A new token with which this person's app enters the message services. */
  issueToken(id: number): string {
    const token = crypto.randomUUID();
    this.#tokens.set(token, id);
    return token;
  }

  personOfToken(token: string): Person | undefined {
    return this.people.get(this.#tokens.get(token) ?? 0);
  }
}
