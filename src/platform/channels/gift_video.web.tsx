import type { CSSProperties } from 'react';

interface GiftVideoProps {
  address: string;
  onEnd: () => void;
  onFail: () => void;
}

export function GiftVideo({ address, onEnd, onFail }: GiftVideoProps) {
  /** A browser plays sound only after the first tap. */
  const play = (video: HTMLVideoElement | null) => {
    video?.play().catch(() => {
      video.muted = true;
      video.play().catch(onFail);
    });
  };
  // biome-ignore lint/a11y/useMediaCaption: a gift says nothing
  return <video ref={play} src={address} playsInline onEnded={onEnd} onError={onFail} style={filling} />;
}

const filling: CSSProperties = { width: '100%', height: '100%', objectFit: 'cover', pointerEvents: 'none' };
