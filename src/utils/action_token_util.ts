import { Dadavav } from '#/model/dadavav';

/** The places from which rooms are entered, as the server counts them. */
const SOURCES: Record<string, number> = {
  active: 4,
  out_automatic: 7,
  user_automatic: 8,
  recommend: 1,
  nearby: 2,
  hall: 3,
  hall_private: 4,
  guess_pendant: 5,
  guess_room: 6,
  guess_end: 7,
  group: 8,
  news: 9,
  user_data: 10,
  invite: 11,
  push: 12,
  search: 13,
  feed: 14,
  feed_feature: 15,
  marquee: 16,
  reminder: 17,
  live_room: 18,
  logic_match: 19,
  sign_pop: 20,
  backstage: 21,
  invite_record: 22,
  task_center: 23,
  turn_private: 24,
  female_guide: 25,
  link_card_popup: 26,
  slide_room: 27,
  acquaintance: 28,
  blindgroup: 29,
  blind_fund: 30,
  share: 31,
  chatroom_hall: 32,
  chatroom_relation: 33,
  chatroom_share: 34,
  chatroom_push: 35,
  attention_live: 36,
};

/** Their codes mean something else in other scenes. */
const INVITATIONS = ['out_automatic', 'user_automatic', 'active'];

/** Tells server and statistics by which way the user came into a room. */
export const ActionTokenUtil = {
  /** Empty without a login. */
  getRoomActionToken(source: string): string {
    const { currentLogonUser: user } = Dadavav.instance;
    if (!user) return '';
    const scene = INVITATIONS.includes(source) ? 2 : 1;
    const time = Dadavav.instance.getServerTimestampInMilliseconds();
    return `lg_${scene}_${SOURCES[source] ?? 0}_1_0-${user.id}_${time}_0`;
  },

  /** Adds the moment at which the room is entered. */
  getRoomActionTokenWithTime: (token: string) => `${token}*${Dadavav.instance.getServerTimestampInMilliseconds()}`,
};
