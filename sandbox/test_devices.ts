import { vi } from 'vitest';
import { permissionUtil } from '#/components/permission_util';
import { streamEngine } from '#/platform/stream/engine';
import type { Player } from '#/platform/stream/player';
import { Publisher } from '#/platform/stream/publisher';

/** The streams of others that the app plays. */
export const playing = new Set<string>();

/** Nobody has a camera here, no picture runs, and nothing is heard. Gives what would be open. */
export function withoutDevices(): ReadonlySet<string> {
  const { publisher, player } = streamEngine as unknown as { player: Player; publisher: Publisher };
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
  for (const step of ['prepare', 'hurry', 'take'] as const) vi.spyOn(player, step).mockReturnValue(undefined);
  vi.spyOn(player, 'start').mockImplementation(async (streamId) => !!player.session.roomId && !!playing.add(streamId));
  vi.spyOn(player, 'stop').mockImplementation((streamId) => void playing.delete(streamId));
  vi.spyOn(player, 'stopAll').mockImplementation(() => playing.clear());
  for (const step of ['play', 'stop'] as const) vi.spyOn(streamEngine.effects, step).mockReturnValue(undefined);
  for (const devices of ['checkPublishPermission', 'checkAudioPublishPermission', 'checkCameraPermission'] as const)
    vi.spyOn(permissionUtil, devices).mockResolvedValue(true);
  return open;
}
