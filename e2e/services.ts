import type { FrontDoor } from '../sandbox/server';
import { startServices } from '../sandbox/services';

export type Services = Awaited<ReturnType<typeof startServices>>;

/**
 * Servers of a test's own, which can be changed, stopped and started. Rooms prompt nobody there, and keep the place of
 * whoever starts his app anew, however busy the machine is.
 */
export async function ownServices(door: FrontDoor): Promise<Services> {
  const services = await startServices(door);
  const key = 'live_room_guide_config';
  services.world.config.set(key, { key, onoff: 0 });
  services.world.streaming.grace = 120_000;
  return services;
}
