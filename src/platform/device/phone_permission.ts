import type { PermissionStatus } from './permissions';

/** Only Android has it: see phone_permission.android.ts. */
export const phoneStatus = async (): Promise<PermissionStatus> => 'granted';
export const requestPhone = phoneStatus;
