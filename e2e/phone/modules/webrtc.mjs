import { randomUUID } from 'node:crypto';
import { provide } from '../native.mjs';
import { ask, canAsk, isAllowed } from '../permissions.mjs';
import { isIos, ofWebrtc } from '../sources.mjs';
import { tell } from './react_native.mjs';
import { session } from './sound.mjs';

/**
 * react-native-webrtc, after WebRTCModule.java and PeerConnectionObserver.java, and their like on iOS. Pictures and sound
 * are made up; which stream holds which track is as there: tracks of others are known from the answer on.
 */
const peers = new Map();
const own = new Map();
const streams = new Map();

/** The tracks of a stream that a view shows. */
export const tracksOf = (stream) => streams.get(stream) ?? [];
/** The devices that are open: "audio", "video". */
export const listening = () => [...own.values()].flatMap(({ isLost, kind }) => (isLost ? [] : kind));
/** What changes the camera's picture. */
export const effects = () => [...own.values()].flatMap((track) => track.effects ?? []);
/** An iPhone takes the camera from an app in the background, and doesn't give it back. */
export function loseCamera() {
  for (const track of own.values()) track.isLost ||= track.kind === 'video';
}

const trackOf = (peer, id) => (peer === -1 ? own.get(id) : peers.get(peer)?.remote.get(id));
const parameters = { encodings: [{ active: true }], codecs: [], headerExtensions: [], rtcp: {}, transactionId: '1' };

function transceiver(peer, kind, direction) {
  const end = () => ({ id: randomUUID(), peerConnectionId: peer, rtpParameters: parameters });
  const track = { id: randomUUID(), kind, remote: true, peerConnectionId: peer, enabled: true, readyState: 'live' };
  return { id: randomUUID(), mid: null, direction, sender: end(), receiver: { ...end(), track } };
}

const copy = (value) => JSON.parse(JSON.stringify(value));
const added = (peer, one) => ({ transceiverOrder: peer.all.push(one) - 1, transceiver: copy(one) });
const states = ({ all }) =>
  all.map(({ sender, receiver, mid, direction }) => {
    const ends = { senderRtpParameters: sender.rtpParameters, receiverRtpParameters: receiver.rtpParameters };
    return { transceiverId: sender.id, mid, isStopped: false, currentDirection: direction, ...ends };
  });

/** Enough of a description for the stand-in server and the cast to answer. */
const described = ({ all }) =>
  ['v=0', 'o=- 1 2 IN IP4 127.0.0.1', 's=-', 't=0 0', ...all.flatMap(linesOf), ''].join('\r\n');
function linesOf({ receiver, direction }, mid) {
  const [format, codec] = receiver.track.kind === 'audio' ? [111, 'opus/48000/2'] : [96, 'VP8/90000'];
  return [
    `m=${receiver.track.kind} 9 UDP/TLS/RTP/SAVPF ${format}`,
    ...['c=IN IP4 0.0.0.0', `a=mid:${mid}`, `a=${direction}`, `a=rtpmap:${format} ${codec}`, 'a=ice-ufrag:abcd'],
    ...['a=ice-pwd:abcdefghijklmnopqrstuvwx', `a=fingerprint:sha-256 ${Array(32).fill('AB').join(':')}`],
    ...['a=setup:actpass', 'a=rtcp-mux'],
  ];
}

const fakes = {
  peerConnectionInit: (_config, id) => !!peers.set(id, { all: [], remote: new Map(), packets: 0 }),
  peerConnectionAddTransceiver(id, { type, init }) {
    const peer = peers.get(id);
    return added(peer, transceiver(id, type, init?.direction ?? 'sendrecv'));
  },
  async peerConnectionSetLocalDescription(id) {
    const peer = peers.get(id);
    peer.all.forEach((one, i) => {
      one.mid = String(i);
    });
    return {
      sdpInfo: { type: peer.isAnswering ? 'answer' : 'offer', sdp: described(peer) },
      transceiversInfo: states(peer),
    };
  },
  async peerConnectionSetRemoteDescription(id, { type, sdp }) {
    const peer = peers.get(id);
    peer.isAnswering = type === 'offer';
    const kinds = peer.isAnswering ? [...sdp.matchAll(/^m=(audio|video)/gm)].map(([, kind]) => kind) : [];
    const newTransceivers = kinds.map((kind) => added(peer, transceiver(id, kind, 'recvonly')));
    if (!peer.isAnswering)
      for (const one of peer.all) {
        peer.remote.set(one.receiver.track.id, one.receiver.track);
        tell('peerConnectionOnTrack', {
          pcId: id,
          streams: [],
          receiver: one.receiver,
          transceiver: one,
          transceiverOrder: 0,
        });
      }
    session.isActive = true; // RoomSound.m
    setTimeout(() => tell('peerConnectionStateChanged', { pcId: id, connectionState: 'connected' }), 30);
    return { sdpInfo: { type, sdp }, newTransceivers, transceiversInfo: states(peer) };
  },
  peerConnectionAddICECandidate: async () => ({ type: 'answer', sdp: '' }),
  peerConnectionDispose: (id) => void peers.delete(id),

  mediaStreamCreate: (id) => void streams.set(id, []),
  mediaStreamRelease: (id) => void streams.delete(id),
  /** A track that isn't known yet is left out without a word. */
  mediaStreamAddTrack(id, peer, trackId) {
    const track = trackOf(peer, trackId);
    if (track) streams.get(id)?.push(track);
  },
  mediaStreamTrackRelease: (id) => void own.delete(id),
  mediaStreamTrackSetVideoEffects(id, names) {
    const track = own.get(id);
    if (track) track.effects = names;
  },
  mediaStreamTrackSetEnabled(_peer, id, isOn) {
    const track = own.get(id);
    if (track) track.isLost = !isOn;
  },
  getUserMedia(wanted, done) {
    const tracks = Object.keys(wanted).map((kind) => {
      const track = { id: randomUUID(), kind, remote: false, enabled: true, readyState: 'live', peerConnectionId: -1 };
      own.set(track.id, track);
      return track;
    });
    const id = randomUUID();
    streams.set(id, [...tracks]);
    setTimeout(() => done(id, copy(tracks)), 20);
  },

  async senderReplaceTrack(id, sender, track) {
    const found = peers.get(id)?.all.find((one) => one.sender.id === sender);
    if (found) found.sender.track = track;
  },
  senderSetParameters: async (_id, _sender, given) => given,
  senderGetStats: async () => '[]',
  async receiverGetStats(id, receiver) {
    const peer = peers.get(id);
    const { kind } = peer?.all.find((one) => one.receiver.id === receiver)?.receiver.track ?? {};
    if (!peer?.remote.size) return '[]';
    peer.packets += 50;
    const size = kind === 'video' && { frameWidth: 270, frameHeight: 480 };
    const report = { id: 'a', type: 'inbound-rtp', kind, packetsReceived: peer.packets, audioLevel: 0.1, ...size };
    return JSON.stringify([['a', report]]);
  },
  ...(isIos && {
    checkPermission: async (kind) => (isAllowed(kind) ? 'granted' : canAsk(kind) ? 'prompt' : 'denied'),
    async requestPermission(kind) {
      await ask(kind);
      return isAllowed(kind);
    },
  }),
};
provide('WebRTCModule', ofWebrtc(), fakes);
