import { colors } from '#/base/theme';
import { night } from '#/components/panel_look';

/** The colours of items on sale, by where they stand. */
export const shopLooks = {
  night: {
    ink: night.ink,
    soft: night.soft,
    tile: night.tile,
    line: night.line,
    chosen: `${colors.accent}24`,
    chosenInk: colors.accentSoft,
    chosenLine: colors.accent,
  },
  day: {
    ink: colors.ink,
    soft: colors.faint,
    tile: colors.white,
    line: colors.white,
    chosen: colors.blush,
    chosenInk: colors.accent,
    chosenLine: colors.accent,
  },
  nobility: {
    ink: colors.ink,
    soft: colors.faint,
    tile: colors.white,
    line: colors.white,
    chosen: colors.white,
    chosenInk: colors.ink,
    chosenLine: colors.gold,
  },
} as const;

export type ShopLook = (typeof shopLooks)[keyof typeof shopLooks];

/** The colours of a tile. */
export const tileColours = ({ tile, line, chosen, chosenLine }: ShopLook, isChosen: boolean) =>
  isChosen ? { backgroundColor: chosen, borderColor: chosenLine } : { backgroundColor: tile, borderColor: line };
