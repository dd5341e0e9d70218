import { colors } from '#/base/theme';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { GiftModel } from '#/model/gift';

export interface TrayStyle {
  /** Of the banner's ground, from the left to the right. */
  ground: readonly string[];
  /** Of the count, and around it. */
  ink: string;
  edge: string;
  /** What plays around the gift's picture. */
  shine?: string;
  /** Light passes over the banner. */
  scans: boolean;
  /** The gift's picture bounces. */
  bounces: boolean;
  /** The count grows for a moment whenever it changes. */
  pops: boolean;
}

const DARK = [colors.shade, colors.shade, 'transparent'];
const HIGH = 3;

/** How the server wants gifts of this kind to be announced. */
export function trayStyleOf({ trayType }: GiftModel): TrayStyle {
  const { giftSendTrayStyle, giftWallLevelProgress } = DorvZTConfigManager.instance;
  const style = giftSendTrayStyle[String(trayType)] ?? {};
  const colours = giftWallLevelProgress ? style : {};
  return {
    ground: groundOf(colours.bg_colors, colours.stops) ?? DARK,
    ink: colourOf(colours.num_color) ?? colors.white,
    edge: colourOf(colours.num_shadow) ?? 'transparent',
    shine: style.gift_svga === 1 ? `images/gift_tip_shine_${trayType === HIGH ? 'high' : 'mid'}.svga` : undefined,
    scans: style.scan === 1,
    bounces: style.gift_animation === 1,
    pops: style.num_animation === 1,
  };
}

/** Red, green, blue and the opacity from 0 to 1. */
function colourOf(list: unknown): string | undefined {
  if (Array.isArray(list) && list.length === 4 && list.every(Number.isFinite)) return `rgba(${list.join(', ')})`;
}

function groundOf(colours: unknown, stops: unknown): string[] | undefined {
  if (!Array.isArray(colours) || !Array.isArray(stops) || stops.length < 2) return;
  const parts = stops.flatMap((stop, i) => {
    const colour = colourOf(colours[i]);
    return colour && Number.isFinite(stop) ? `${colour} ${stop * 100}%` : [];
  });
  return parts.length === stops.length ? parts : undefined;
}
