type End = RTCRtpReceiver | RTCRtpSender;

/** What a connection counts at one of its ends; nothing once it is closed. */
export const statsOf = (end: End) => end.getStats().catch(() => new Map() as RTCStatsReport);

/** From 0, below which nobody speaks, to 100. Loudness comes from 0 to 1 and is heard in decibels. */
export function percent(loudness: number): number {
  if (loudness <= 0) return 0;
  const decibels = 20 * Math.log10(loudness);
  return Math.round(Math.min(100, Math.max(0, 100 + decibels * 2.2)));
}

/** From 0 to 1: of what arrives at a receiver, or of what a sender sends. */
export async function loudnessOf(end: End): Promise<number> {
  let loudness = 0;
  (await statsOf(end)).forEach(({ type, kind, audioLevel }) => {
    if (kind === 'audio' && ['inbound-rtp', 'media-source'].includes(type)) loudness = audioLevel ?? 0;
  });
  return loudness;
}

/**
 * Tells that nothing comes any more, seconds before the connection itself notices: sound is sent all the time, even
 * that of silence. `onFlow`: and that it comes again. The result ends the watch.
 */
export function watchFlow(sound: RTCRtpReceiver, onStandstill: () => void, onFlow: () => void): () => void {
  let before = 0;
  let still = 0;
  let isOver = false;
  const timer = setInterval(async () => {
    let packets = 0;
    (await statsOf(sound)).forEach((report) => {
      if (report.type === 'inbound-rtp') packets = report.packetsReceived ?? 0;
    });
    if (isOver) return;
    if (still >= 2 && packets > before) onFlow();
    still = packets && packets === before ? still + 1 : 0;
    before = packets;
    if (still === 2) onStandstill();
  }, 1000);
  return () => {
    isOver = true;
    clearInterval(timer);
  };
}
