/*
 * Puts Vitest spies on the shared stream engine and the permission checks, so that code under test
 * runs on without media hardware and sees its requests granted.
 */
import { vi } from 'vitest';
import { permissionUtil } from '#/components/permission_util';
import { streamEngine } from '#/platform/stream/engine';
import type { Player } from '#/platform/stream/player';
import type { Publisher } from '#/platform/stream/publisher';

/** Replaces camera, microphone, pictures and sound, which tests don't have. */
export function withoutDevices() {
  const player = streamEngine.player as Player;
  for (const step of ['prepare', 'hurry', 'take', 'stop', 'stopAll'] as const)
    vi.spyOn(player, step).mockReturnValue(undefined);
  // Reads the session at the time of the call: starting a player succeeds only while the app is in
  // a room, so tests can still see a start that comes too early.
  vi.spyOn(player, 'start').mockImplementation(async () => !!player.session.roomId);

  const publisher = streamEngine.publisher as Publisher;
  for (const step of ['enableCamera', 'enableMic', 'startPreview'] as const)
    vi.spyOn(publisher, step).mockResolvedValue(true);
  for (const step of ['play', 'stop'] as const) vi.spyOn(streamEngine.effects, step).mockReturnValue(undefined);
  for (const devices of ['checkPublishPermission', 'checkAudioPublishPermission', 'checkCameraPermission'] as const)
    vi.spyOn(permissionUtil, devices).mockResolvedValue(true);
}
