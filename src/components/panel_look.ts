import { createContext } from 'react';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';

/** Colours of the gift panel in rooms, dark so that the gifts shine. */
export const night = {
  ground: [colors.dusk, colors.night],
  ink: colors.white,
  soft: colors.pale,
  faint: colors.dim,
  line: colors.glass,
  tile: colors.glass,
  gold: colors.gold,
  edge: colors.dim,
  track: colors.glass,
  thumb: colors.white,
  badge: colors.dim,
  alarm: colors.accentSoft,
} as const;

type Look = Record<'ink' | 'soft' | 'faint' | 'line' | 'tile' | 'edge' | 'track' | 'thumb' | 'badge' | 'alarm', string>;

/** Colours of the gift panel in chats. */
export const day: Look = {
  ink: colors.ink,
  soft: colors.muted,
  faint: colors.faint,
  line: colors.line,
  tile: colors.ground,
  edge: colors.off,
  track: colors.line,
  thumb: colors.accent,
  badge: colors.faint,
  alarm: colors.danger,
};

/** What the parts of a panel are drawn in. */
export const PanelLook = createContext<Look>(night);

/** Small outlined buttons on it. */
export const pills = sheet({
  pill: {
    height: 28,
    paddingHorizontal: 12,
    borderRadius: 14,
    borderWidth: 0.8,
    borderColor: night.edge,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  small: { height: 22, paddingHorizontal: 9, borderRadius: 11 },
});
