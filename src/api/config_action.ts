import { Dadavav } from '#/model/dadavav';
import { get, own, post } from './request';

/** What the server sets for a user and for rooms. */
export const configAction = {
  doGetUserConfig: () => get('/api/user/profile/getconfig', { lc: Dadavav.instance.cv }),
  doGetPendants: () => get('/api/user/profile/duvarur'),

  doGetSplashScreen: () =>
    post('/api/config/splash_screen/list', {
      gender: own((me) => me.gender ?? 0),
      user_role: own((me) => me.role ?? 0),
    }),

  /** The pendants of activities; `pos` is the place where they hang. */
  doGetRoomWidgets: (roomType: string, pos: number) => post('/api/config/widgets', { pos, room_type: roomType }),
  doGetBurstLampWidgets: (roomType: string) =>
    get('/api/gift/play/wishbox/burst_pendant', { pos: 0, room_type: roomType }),
};
