import type * as WayIn from '#/components/company_call/enter_company_room';

/** The way into rooms for two, which itself needs all that rooms are. */
export const wayIntoCompanyRoom = {} as { load(): Promise<typeof WayIn> };
