import type { Json } from '#/model/record';
import type { RoomInfo } from '#/model/room';

interface RoomViews {
  /** Asks a guest how the host was, after so many seconds on the mic. */
  askForEvaluation(room: RoomInfo, seconds: number): void;
  /** Offers a man who has been on the mic for long a room of his own with the host. `linkCards`: those that pay for it. */
  offerPrivateRoom(room: RoomInfo, linkCards: number): void;
  /** Tells a host what his card for more visitors does, for so many milliseconds. `card`: as the server describes it. */
  showHotIntroduceCard(card: Json, ms: number): void;
  /** A new user has renewed his card for the mic. */
  handleSetNewbieRenewSuccess(): void;
}

/** What rooms show at their own time but others draw. The parts that draw it put it here at start-up. */
export const roomViews: Partial<RoomViews> = {};
