import { vi } from 'vitest';
import { permissionUtil } from '#/components/permission_util';
import { streamEngine } from '#/platform/stream/engine';
import type { Player } from '#/platform/stream/player';

/** Nobody has a camera here, no picture runs, and nothing is heard. */
export function withoutDevices() {
  const { publisher, player } = streamEngine as unknown as { player: Player } & Pick<typeof streamEngine, 'publisher'>;
  for (const step of ['enableCamera', 'enableMic', 'startPreview'] as const)
    vi.spyOn(publisher, step).mockResolvedValue(true);
  for (const step of ['prepare', 'start', 'stop', 'stopAll', 'hurry', 'take'] as const)
    vi.spyOn(player, step).mockReturnValue(undefined as never);
  for (const step of ['play', 'stop'] as const) vi.spyOn(streamEngine.effects, step).mockReturnValue(undefined);
  for (const devices of ['checkPublishPermission', 'checkAudioPublishPermission', 'checkCameraPermission'] as const)
    vi.spyOn(permissionUtil, devices).mockResolvedValue(true);
}
