import { vi } from 'vitest';
import { permissionUtil } from '#/components/permission_util';
import { streamEngine } from '#/platform/stream/engine';
import type { Player } from '#/platform/stream/player';
import { Publisher } from '#/platform/stream/publisher';

/** Nobody has a camera here, no picture runs, and nothing is heard. */
export function withoutDevices() {
  withoutCamera();
  const player = streamEngine.player as Player;
  for (const step of ['prepare', 'hurry', 'take', 'stop', 'stopAll'] as const)
    vi.spyOn(player, step).mockReturnValue(undefined);
  vi.spyOn(player, 'start').mockImplementation(async () => !!player.session.roomId);
}

/** The streams of others are played as ever. Gives what would be open. */
export function withoutCamera(): ReadonlySet<string> {
  const publisher = streamEngine.publisher as Publisher;
  const open = new Set<string>();
  for (const step of ['enableCamera', 'enableMic'] as const)
    vi.spyOn(publisher, step).mockImplementation(async (on) => {
      if (on) open.add(step);
      else open.delete(step);
      return true;
    });
  vi.spyOn(publisher, 'startPreview').mockResolvedValue(true);
  for (const step of ['stop', 'stopPreview'] as const)
    vi.spyOn(publisher, step).mockImplementation(() => {
      Publisher.prototype[step].call(publisher);
      if (!publisher.session.published) open.clear();
    });
  for (const step of ['play', 'stop'] as const) vi.spyOn(streamEngine.effects, step).mockReturnValue(undefined);
  for (const devices of ['checkPublishPermission', 'checkAudioPublishPermission', 'checkCameraPermission'] as const)
    vi.spyOn(permissionUtil, devices).mockResolvedValue(true);
  return open;
}
