import { networkInterfaces } from 'node:os';
import * as rtc from 'node-datachannel';
import type { FromService, ToService } from '#/platform/stream/protocol';
import type { StreamRooms } from '../stream/stream_rooms';
import { type Loop, loopOf, PER_PICTURE, TICK } from './loop';

interface Sample {
  roomId: string;
  streamId: string;
  userId: string;
  userName: string;
  extraInfo: string;
  /** 1 the host of the room. */
  role: 1 | 2;
  /** Whose loop is shown. */
  face: string;
}

type Offer = Extract<FromService, { type: 'play' }>;

interface Viewer {
  peer: rtc.PeerConnection;
  stop(): void;
}

/**
 * Puts a sample person on a room's mic, whom viewers see over real peer connections. The film is encoded already, and
 * is only sent while there are viewers. The result leaves the room.
 */
export function sampleHost(rooms: StreamRooms, { streamId, extraInfo, face, ...who }: Sample) {
  const viewers = new Map<string, Viewer>();
  const leave = (link: string) => {
    const viewer = viewers.get(link);
    viewers.delete(link);
    viewer?.stop();
    viewer?.peer.close();
  };
  const leaveAll = () => {
    for (const link of [...viewers.keys()]) leave(link);
  };
  const { receive } = rooms.connect({
    close: () => {},
    send: (message) => {
      if (message.type === 'kickOut') leaveAll();
      else if (message.type === 'play') viewers.set(message.link, answer(message, face, receive, leave));
      else if (message.type === 'hangUp') leave(message.link);
      else if (message.type === 'candidate')
        viewers.get(message.link)?.peer.addRemoteCandidate(message.candidate, message.sdpMid ?? '0');
    },
  });
  receive({ ...who, type: 'login', client: 'sample' });
  receive({ type: 'publish', stream: { streamId, title: '', extraInfo } });
  return () => {
    leaveAll();
    receive({ type: 'logout' });
  };
}

function answer({ link, sdp }: Offer, face: string, send: (message: ToService) => void, leave: (link: string) => void) {
  const find = (pattern: RegExp) => sdp.match(pattern)?.[1] ?? '';
  const vp8 = Number(find(/a=rtpmap:(\d+) VP8\//));
  const opus = Number(find(/a=rtpmap:(\d+) opus\//));

  // Phones and Firefox take no stream from a loopback address. A machine without a network has no other.
  const bindAddress = isInNetwork() ? undefined : '127.0.0.1';
  const peer = new rtc.PeerConnection(link, { iceServers: [], bindAddress, disableAutoNegotiation: true });
  const video = new rtc.Video(find(/m=video.*?a=mid:(\S+)/s), 'SendOnly');
  video.addVP8Codec(vp8);
  video.addSSRC(1, face, face, 'video');
  const audio = new rtc.Audio(find(/m=audio.*?a=mid:(\S+)/s), 'SendOnly');
  audio.addOpusCodec(opus);
  audio.addSSRC(2, face, face, 'audio');
  const picture = peer.addTrack(video);
  const sound = peer.addTrack(audio);
  picture.setMediaHandler(new rtc.RtcpNackResponder()); // sends lost packets again

  let film: Film | undefined;
  picture.onMessage((message) => isPictureLost(message) && film?.rewind());
  peer.onLocalDescription((own) => send({ type: 'answer', link, sdp: own }));
  peer.onLocalCandidate((candidate, sdpMid) =>
    send({ type: 'candidate', link, candidate, sdpMid, sdpMLineIndex: null }),
  );
  picture.onOpen(() => {
    film = play(loopOf(face), rtpSender(picture, vp8, 1), rtpSender(sound, opus, 2));
  });
  peer.onStateChange((state) => {
    if (state === 'failed' || state === 'closed') leave(link);
  });
  peer.setRemoteDescription(sdp, 'offer');
  peer.setLocalDescription('answer');
  return { peer, stop: () => film?.stop() };
}

const isInNetwork = () =>
  Object.values(networkInterfaces()).some((all) => all?.some(({ family, internal }) => family === 'IPv4' && !internal));

/** Whether a viewer who has missed a key frame asks for another one, in one of the reports of an RTCP packet. */
function isPictureLost(rtcp: Buffer): boolean {
  for (let at = 0; at + 4 <= rtcp.length; at += 4 * (rtcp.readUInt16BE(at + 2) + 1))
    if (rtcp.readUInt8(at) % 32 === 1 && rtcp.readUInt8(at + 1) === 206) return true;
  return false;
}

interface Film {
  /** To its first picture, which is a key frame. */
  rewind(): void;
  stop(): void;
}

/** Ticks before the film can be rewound again: the last key frame may still be on its way. */
const REST = 5;

type Send = (time: number, last: boolean, ...body: Buffer[]) => void;

function play({ pictures, sounds }: Loop, sendPicture: Send, sendSound: Send): Film {
  let begin = performance.now();
  let tick = 0;
  let first = 0;
  const proceed = () => {
    const late = performance.now() - begin - tick * TICK;
    if (late > 1000) begin += late; // the machine slept: go on where the loop stood
    for (; tick * TICK <= performance.now() - begin; tick++) {
      const place = (tick - first) % (pictures.length * PER_PICTURE);
      const sound = sounds[place];
      const picture = place % PER_PICTURE ? undefined : pictures[place / PER_PICTURE];
      if (sound) sendSound(tick * TICK * 48, false, sound);
      for (let at = 0; picture && at < picture.length; at += 1100) {
        const descriptor = Buffer.from([at === 0 ? 0x10 : 0]); // VP8's own header: does a frame start here?
        sendPicture(tick * TICK * 90, at + 1100 >= picture.length, descriptor, picture.subarray(at, at + 1100));
      }
    }
  };
  proceed();
  const timer = setInterval(proceed, TICK / 2);
  const rewind = () => {
    if (tick - first > REST) first = tick;
  };
  return { rewind, stop: () => clearInterval(timer) };
}

function rtpSender(track: rtc.Track, type: number, ssrc: number): Send {
  let sequence = 0;
  return (time, last, ...body) => {
    const header = Buffer.alloc(12);
    header.writeUInt8(0x80, 0);
    header.writeUInt8(type | (last ? 0x80 : 0), 1);
    header.writeUInt16BE(sequence++ & 0xffff, 2);
    header.writeUInt32BE(time >>> 0, 4);
    header.writeUInt32BE(ssrc, 8);
    try {
      if (track.isOpen()) track.sendMessageBinary(Buffer.concat([header, ...body]));
    } catch {
      // It has closed since: connections live in a thread of their own.
    }
  };
}
