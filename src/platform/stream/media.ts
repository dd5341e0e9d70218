import { DeviceEventEmitter } from 'react-native';
import * as webrtc from 'react-native-webrtc';
import { settings } from '#/config/settings';
import { keepAwake } from '#/platform/device/awake';
import { setSoundFor } from '#/platform/media/sound_session';
import { statsOf } from './sound_stats';
import type { Size, VideoConfig } from './types';

// react-native-webrtc follows the browser's interfaces, but declares types of its own.
const PeerConnection = webrtc.RTCPeerConnection as unknown as typeof RTCPeerConnection;
const Media = webrtc.MediaStream as unknown as typeof MediaStream;

/** Into a room, or out of it. */
export function setInRoom(isInRoom: boolean) {
  keepAwake('room', isInRoom);
  return setSoundFor('room', isInRoom);
}

export const newPeer = () => new PeerConnection({ iceServers: settings.stream.iceServers });

export const newMedia = (tracks: MediaStreamTrack[]) => new Media(tracks);

/** Cameras lie on their side: their width is the height of an upright picture. */
export function openCamera({ capture, fps }: VideoConfig, _userId: string): Promise<MediaStreamTrack> {
  const [height, width] = [capture.width, capture.height].sort((a, b) => a - b);
  return openTrack({ video: { width, height, frameRate: fps, facingMode: 'user' } });
}

/** Asks for the permission where it isn't given yet. */
export async function openTrack(wanted: Parameters<typeof webrtc.mediaDevices.getUserMedia>[0]) {
  const [track] = (await webrtc.mediaDevices.getUserMedia(wanted)).getTracks();
  return track as unknown as MediaStreamTrack;
}

/** Lets go of the device too, which stopping alone does not. */
export function closeTrack(track: MediaStreamTrack) {
  track.stop();
  (track as unknown as webrtc.MediaStreamTrack).release();
}

const heard = new Set<MediaStreamTrack>();

/** Phones play what arrives by themselves, and can't silence it before. */
export function playTrack(track: MediaStreamTrack): () => void {
  const begin = () => {
    heard.add(track);
    track.enabled = !silences.size;
  };
  track.addEventListener('unmute', begin, { once: true });
  return () => heard.delete(track);
}

const silences = new Set<'telephone' | 'recording' | 'headphones'>();

/** Nothing of the room is heard for as long as that lasts. */
export function silenceRoom(why: 'telephone' | 'recording' | 'headphones', lasts: boolean) {
  if (lasts) silences.add(why);
  else silences.delete(why);
  for (const track of heard) track.enabled = !silences.size;
}

/** The user doesn't hear the room then, nor the room the user. */
export const isInPhoneCall = () => silences.has('telephone');

/** Android tells of telephone calls; an iPhone is silent by itself. */
DeviceEventEmitter.addListener('roomIsHeard', (isHeard: boolean) => silenceRoom('telephone', !isHeard));

/**
 * Tells the size of a stream's picture as soon as there is one. The result gives up. A track without pictures becomes
 * muted after some seconds, and `unmute` tells when they come.
 */
export function watchSize(track: MediaStreamTrack, receiver: RTCRtpReceiver, seen: (size: Size) => void): () => void {
  let over = false;
  const check = async () => {
    let size: Size | undefined;
    (await statsOf(receiver)).forEach(({ frameWidth: width, frameHeight: height }) => {
      if (width && height) size = { width, height };
    });
    if (over) return;
    if (size) seen(size);
    else if (track.muted) track.addEventListener('unmute', check, { once: true });
    else setTimeout(check, 100);
  };
  void check();
  return () => {
    over = true;
  };
}
