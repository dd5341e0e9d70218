import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomKind } from '#/model/room_kind';
import type { VideoConfig } from '#/platform/stream/types';

const video = (width: number, height: number, bitrate: number): VideoConfig => {
  const size = { width, height };
  return { capture: size, encode: size, fps: 15, bitrate };
};

/** How large and how fine the own picture is sent. */
export const videoConfigs: Record<RoomKind['video'], () => VideoConfig> = {
  small: () => video(256, 320, 250_000),
  ordinary: () => video(272, 480, 400_000),
  wide: () => video(352, 198, 1_200_000),
  call: () =>
    Dadavav.instance.currentLogonUser?.gender === Gender.female ? video(540, 960, 1_200_000) : video(360, 640, 600_000),
};
