import type { FrontDoor } from '../sandbox/server';
import { startServices } from '../sandbox/services';

export type Services = Awaited<ReturnType<typeof startServices>>;

/** Servers of a test's own, which can be changed, stopped and started. Rooms prompt nobody there. */
export async function ownServices(door: FrontDoor): Promise<Services> {
  const services = await startServices(door);
  const key = 'live_room_guide_config';
  services.world.config.set(key, { key, onoff: 0 });
  return services;
}
