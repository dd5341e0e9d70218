import { settings } from '#/config/settings';
import { drawnFace } from './drawn_person';
import { afterTap, restSoundDevice } from './sound_device';
import type { Size, VideoConfig } from './types';

export const newPeer = () => new RTCPeerConnection({ iceServers: settings.stream.iceServers });

export const newMedia = (tracks: MediaStreamTrack[]) => new MediaStream(tracks);

/** Without a camera a drawn face takes its place. */
export async function openCamera({ capture, fps }: VideoConfig, userId: string): Promise<MediaStreamTrack> {
  const video = { width: capture.width, height: capture.height, frameRate: fps, facingMode: 'user' };
  return (await realTrack({ video })) ?? drawnFace(userId, capture, fps);
}

/** Nothing where the browser has no such device, or only Chromium's test picture and beep. */
export async function realTrack(wanted: MediaStreamConstraints): Promise<MediaStreamTrack | undefined> {
  try {
    const [track] = (await navigator.mediaDevices.getUserMedia(wanted)).getTracks();
    if (!/^fake/i.test(track?.label ?? '')) return track;
    track?.stop();
  } catch (error) {
    if ((error as Error).name !== 'NotFoundError') throw error;
  }
}

export const closeTrack = (track: MediaStreamTrack) => track.stop();

/** Browsers lead sound to the loudspeaker by themselves. */
export const setInRoom = (isInRoom: boolean) => restSoundDevice(!isInRoom);

/** Plays the sound of a stream until the result is called. */
export function playTrack(track: MediaStreamTrack): () => void {
  const audio = new Audio();
  audio.srcObject = newMedia([track]);
  let ended = false;
  audio.play().catch(() => afterTap(() => !ended && audio.play()));
  return () => {
    ended = true;
    audio.srcObject = null;
  };
}

/** Tells the size of a stream's picture as soon as there is one. The result gives up. */
export function watchSize(track: MediaStreamTrack, _receiver: RTCRtpReceiver, seen: (size: Size) => void): () => void {
  const video = document.createElement('video');
  const end = () => {
    video.onresize = null;
    video.srcObject = null;
  };
  video.onresize = () => {
    const size = { width: video.videoWidth, height: video.videoHeight };
    end();
    seen(size);
  };
  video.muted = true;
  video.srcObject = newMedia([track]);
  video.play().catch(() => {});
  return end;
}
