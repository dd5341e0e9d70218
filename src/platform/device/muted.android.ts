import { android } from './android';

export const isMuted = () => android.isMuted();
