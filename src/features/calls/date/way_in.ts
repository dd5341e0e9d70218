import type * as WayIn from '../enter_call_room';

/** Loads the code that enters rooms for two. Set at the start of the app: an import from here would be circular. */
export const wayIntoCompanyRoom = {} as { load(): Promise<typeof WayIn> };
