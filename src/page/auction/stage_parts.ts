import { colors } from '#/base/theme';
import type { AuctionController } from '#/features/auction/auction_controller';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { UserInfo } from '#/model/user';

export interface StageProps extends RoomViewProps {
  auction: AuctionController;
}

/** Who sits somewhere. No seat is free before the server has told of them. */
export const nameAt = ({ isLoaded }: AuctionController, user?: UserInfo, free = '虚位以待') =>
  user?.nick ?? (isLoaded ? free : '…');

/** How high the parts of the stage are, and what lies between them, in design units. */
export const STAGE = { wish: 148, rank: 114, vips: 74, hosts: 54, gap: 6 };

/** Of words about somebody on the mic, and about whoever isn't there. */
export const PRESENT = colors.white;
export const ABSENT = colors.dim;
export const GOLD = colors.gold;
