import type * as WayIn from '../enter_call_room';

/** The way into rooms for two, which itself needs all that rooms are. */
export const wayIntoCompanyRoom = {} as { load(): Promise<typeof WayIn> };
