import { colors } from '#/base/theme';
import type { AuctionController } from '#/features/auction/auction_controller';
import type { RoomViewProps } from '#/features/room/feature_views';

export interface StageProps extends RoomViewProps {
  auction: AuctionController;
}

/** The heights of the stage's parts, and the gap between them, in design units. */
export const STAGE = { wish: 148, rank: 114, vips: 74, hosts: 54, gap: 6 };

/** Colours of names: of users on the mic, and of empty seats and users who are away. */
export const PRESENT = colors.white;
export const ABSENT = colors.dim;
export const GOLD = colors.gold;
