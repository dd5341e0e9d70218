import { Dadavav } from '#/utils/dadavav';
import { get, post } from './request';

/** What the server sets for a user and for rooms. */
export const configAction = {
  doGetUserConfig: () => get('/api/user/profile/getconfig', { lc: Dadavav.instance.cv }),
  doGetPendants: () => get('/api/user/profile/duvarur'),

  /** The pendants of activities; `pos` is the place where they hang. */
  doGetRoomWidgets: (roomType: string, pos: number) => post('/api/config/widgets', { pos, room_type: roomType }),
  doGetBurstLampWidgets: (roomType: string) =>
    get('/api/gift/play/wishbox/burst_pendant', { pos: 0, room_type: roomType }),
};
