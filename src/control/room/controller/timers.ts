import { RoomLeaving } from './leaving';

/** What happens after a while on the mic. */
export abstract class RoomTimers extends RoomLeaving {}
