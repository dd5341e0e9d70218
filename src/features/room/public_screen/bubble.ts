import {
  ActivityMessageBubbleBuiltinItem,
  type ActivityMessageBubbleDecorationImage,
  ActivityMessageBubbleDecorationSVGA,
  ActivityMessageBubbleNinePatchItem,
  type Gradient,
} from '#/model/decoration';
import type { UserInfo } from '#/model/user';

/** The frame of a message. */
export interface Bubble {
  /** A picture that stretches, in place of a border. */
  patch?: ActivityMessageBubbleNinePatchItem;
  /** Also the background where there is no fill. */
  border: Gradient;
  fill?: Gradient;
  /** Pictures on the lower corners. */
  left?: string;
  right?: string;
}

/** From left to right. */
const across = (...colors: number[]): Gradient => ({
  colors,
  stops: colors.map((_, i) => i / (colors.length - 1)),
  begin: 4,
  end: 6,
});

/** For rows without a sender, and for senders without a rank. */
export const PLAIN: Bubble = { border: across(0x19000000, 0x19000000) };
const HIGH_LEVEL: Bubble = { border: across(0x991d71ff, 0x997f50ff, 0x99b620e0) };

/** By the rank of nobility: king, duke and marquis. */
const NOBLE: Record<number, Bubble | undefined> = {
  32: {
    border: across(0xffff1a48, 0xff6df8ff),
    fill: across(0xff672498, 0xff425a8b),
    left: 'images/room_message_king_left.png',
    right: 'images/room_message_king_right.png',
  },
  16: {
    border: across(0xffd59d1c, 0xffe0d85e),
    fill: across(0xff6d5172, 0xff5d5e6f),
    right: 'images/room_message_duke_right.png',
  },
  8: { border: across(0xff982fff, 0xff982fff), fill: across(0xff544c96, 0xff544c96) },
};

/** From the sender's own bubble; what that lacks, from the rank of nobility, and then from the level. */
export function bubbleOf({ activityResource, nobleInfo, levelInfo }: UserInfo): Bubble {
  const noble = NOBLE[nobleInfo?.noble ?? 0];
  const usual = noble ?? ((levelInfo?.level ?? 0) >= 60 ? HIGH_LEVEL : PLAIN);
  const own = activityResource?.resourceSet?.bubble[0];
  if (!own) return usual;
  const corners = {
    left: pictureOf(own.bottomLeftDecoration) ?? usual.left,
    right: pictureOf(own.bottomRightDecoration) ?? usual.right,
  };
  if (own instanceof ActivityMessageBubbleNinePatchItem)
    return { patch: own.isValid ? own : undefined, border: usual.border, ...corners };
  if (!(own instanceof ActivityMessageBubbleBuiltinItem)) return { ...usual, ...corners };
  return { border: own.outerBorder ?? usual.border, fill: own.innerBorder ?? usual.fill, ...corners };
}

/** An empty address leaves the corner empty; an animation counts as no picture. */
const pictureOf = (corner: ActivityMessageBubbleDecorationImage | undefined) =>
  corner instanceof ActivityMessageBubbleDecorationSVGA ? undefined : corner?.url.trim();
