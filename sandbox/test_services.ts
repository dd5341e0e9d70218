import { afterAll, afterEach, beforeAll } from 'vitest';
import { settings } from '#/config/settings';
import { UserInfo } from '#/model/user';
import '#/platform/channels/network';
import { Dadavav } from '#/model/dadavav';
import { startServices } from './services';
import type { Person, World } from './world/world';

/** The stand-in servers of a test file, which answer the app's requests. */
export let services: Awaited<ReturnType<typeof startServices>>;
export let world: World;

beforeAll(async () => {
  services = await startServices({ port: 0 });
  settings.server = services.address.slice(0, -1);
  world = services.world;
});
afterAll(() => services.server.close());
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

/** Logs this person in: all later requests are theirs. */
export function as({ id, gender, role }: { id: number; gender?: number; role?: number }): Person {
  Dadavav.instance.currentLogonUser = new UserInfo({ id, gender, role, session: world.logIn(id) });
  world.life.see(id);
  return world.people.get(id) as Person;
}
