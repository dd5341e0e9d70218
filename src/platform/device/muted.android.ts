import { android } from './android';

export const isMuted = () => android.isMuted();
export const isSilent = () => android.isSilent();
