import { nav } from '#/base/navigation';

const UPLOAD = 1;

/** Offers to take or choose a portrait. */
export const showQuickUploadAvatar = () => nav.push('/personal/edit', { showType: UPLOAD });
