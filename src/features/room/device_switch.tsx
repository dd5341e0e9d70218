import type { ComponentProps } from 'react';
import { scaled, sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { type Acting, ActWords } from '#/components/act_words';

const ICONS = {
  microphone: ['microphone-fill', 'microphone-slash-fill'],
  camera: ['video-camera-fill', 'video-camera-slash-fill'],
} as const;

interface DeviceSwitchProps extends Acting, Omit<ComponentProps<typeof Tap>, 'children' | 'style'> {
  device: keyof typeof ICONS;
  isOn: boolean;
  /** Across, in design units. */
  size: number;
  /** While it is on. */
  ground?: string;
  /** A movie that plays in place of the icon. */
  movie?: string | false;
}

/** The switch of a microphone or camera: white on dark while it is on, dark on white while it is off. */
export function DeviceSwitch(props: DeviceSwitchProps) {
  const { device, isOn, size, ground = colors.shade, act, to, movie, ...tap } = props;
  const ink = isOn ? colors.white : colors.dusk;
  const disc = scaled({ width: size, height: size, borderRadius: size / 2 });
  const icon = <Icon name={ICONS[device][isOn ? 0 : 1]} size={size / 2} color={ink} />;
  return (
    <Tap sinks guard="own" role="button" {...tap} style={[s.disc, disc, isOn ? { backgroundColor: ground } : s.off]}>
      <ActWords act={act} to={to} color={ink}>
        {movie ? (
          <Svga src={movie} style={[s.movie, scaled({ width: size / 1.5, height: size / 1.5 })]}>
            {icon}
          </Svga>
        ) : (
          icon
        )}
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  disc: { alignItems: 'center', justifyContent: 'center' },
  movie: { alignItems: 'center', justifyContent: 'center' },
  off: { backgroundColor: colors.white, boxShadow: shadows.card },
});
