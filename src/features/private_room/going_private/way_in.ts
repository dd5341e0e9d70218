import type * as WayIn from './enter_private_room';

/** The way into the private room, which itself needs all that rooms are. */
export const wayIntoPrivateRoom = {} as { load(): Promise<typeof WayIn> };
