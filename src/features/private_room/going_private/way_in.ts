import type * as WayIn from './move_to_private_room';

/** Loads the code that goes from a live room to a private one. Set at the start of the app: an import from here would be circular. */
export const wayIntoPrivateRoom = {} as { load(): Promise<typeof WayIn> };
