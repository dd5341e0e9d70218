import type { FrontDoor } from '../sandbox/server';
import { startServices } from '../sandbox/services';

export type Services = Awaited<ReturnType<typeof startServices>>;

/**
 * Own servers for a test, which it can change, stop and start. Their rooms show no prompts, and keep the place of a
 * user whose app restarts for longer, as machines can be busy.
 */
export async function ownServices(door: FrontDoor): Promise<Services> {
  const services = await startServices(door);
  const key = 'live_room_guide_config';
  services.world.config.set(key, { key, onoff: 0 });
  services.world.streaming.grace = 120_000;
  return services;
}
