import { nav } from './navigation';

/** For tests, whose pages are names and nothing else: opens one without what it would be told. */
export const pushBare = (name: string) => (nav.push as (name: string) => Promise<unknown>)(name);
