import { createContext } from 'react';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';

/** Colours of the gift panel in rooms, dark so that the gifts shine. */
export const night = {
  ground: ['rgba(50, 32, 74, 0.98)', 'rgba(21, 13, 34, 0.99)'],
  ink: colors.white,
  soft: 'rgba(255, 255, 255, 0.62)',
  faint: 'rgba(255, 255, 255, 0.42)',
  line: 'rgba(255, 255, 255, 0.08)',
  tile: 'rgba(255, 255, 255, 0.07)',
  float: colors.dusk,
  gold: colors.gold,
  edge: 'rgba(255, 255, 255, 0.28)',
  track: 'rgba(255, 255, 255, 0.16)',
  thumb: colors.white,
  badge: 'rgba(255, 255, 255, 0.24)',
  alarm: colors.danger,
} as const;

type Look = Record<'ink' | 'soft' | 'faint' | 'line' | 'tile' | 'edge' | 'track' | 'thumb' | 'badge' | 'alarm', string>;

/** Colours of the gift panel in chats. */
export const day: Look = {
  ink: colors.ink,
  soft: colors.muted,
  faint: colors.faint,
  line: colors.line,
  tile: colors.ground,
  edge: 'rgba(43, 26, 51, 0.2)',
  track: 'rgba(43, 26, 51, 0.1)',
  thumb: colors.accent,
  badge: 'rgba(43, 26, 51, 0.42)',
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
