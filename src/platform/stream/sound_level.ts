/** From 0, below which nobody speaks, to 100. Loudness comes from 0 to 1 and is heard in decibels. */
export function percent(loudness: number): number {
  if (loudness <= 0) return 0;
  const decibels = 20 * Math.log10(loudness);
  return Math.round(Math.min(100, Math.max(0, 100 + decibels * 2.2)));
}

/** What a connection's statistics tell of loudness, from 0 to 1. */
export function loudnessIn(stats: RTCStatsReport, type: 'inbound-rtp' | 'media-source'): number {
  let loudness = 0;
  stats.forEach((report) => {
    if (report.type === type && report.kind === 'audio') loudness = report.audioLevel ?? 0;
  });
  return loudness;
}
