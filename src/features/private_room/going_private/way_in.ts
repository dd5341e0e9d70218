import type * as WayIn from './enter_private_room';

/** Loads the code that enters private rooms. Set at the start of the app: an import from here would be circular. */
export const wayIntoPrivateRoom = {} as { load(): Promise<typeof WayIn> };
