import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Sample pictures beside the request for a portrait: a man for men, a woman for everybody else. */
export const portraitPicture = (name: 'avatar_sample' | 'invite_upload_icon' | 'ab_upload_avatar_pick') =>
  `images/${name}${Dadavav.instance.currentLogonUser?.gender === Gender.male ? '_male' : ''}.png`;
