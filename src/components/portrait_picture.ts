import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Where the app asks for a portrait, it shows somebody of the user's own kind. */
export const portraitPicture = (name: 'avatar_sample' | 'invite_upload_icon' | 'ab_upload_avatar_pick') =>
  `images/${name}${Dadavav.instance.currentLogonUser?.gender === Gender.male ? '_male' : ''}.png`;
