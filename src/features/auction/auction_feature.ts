import { RoomFeature } from '#/features/room/room_feature';
import type { AuctionController } from './auction_controller';

/** A concern of a wish auction. A room has it only beside its `auction`. */
export abstract class AuctionFeature extends RoomFeature {
  protected get auction(): AuctionController {
    return this.room.auction as AuctionController;
  }
}
