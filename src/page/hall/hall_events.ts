/** The hall's lists, in the order of their tabs. */
export type HallTab = 'live' | 'seven' | 'private' | 'chat';

type BackToTop = `dating-back-to-top-${HallTab}`;

declare module '#/base/events' {
  interface AppEvents extends Record<BackToTop, undefined> {
    // What others ask of the hall.
    /** Its lists begin anew, whatever they show. */
    'refresh-dating-force': undefined;
    /** A room's page has closed. */
    back_to_dating: undefined;
    /** The user has made a chat room of his own, or closed it. */
    get_my_chat_room_info: undefined;

    // What the hall and its lists tell each other.
    /** The list of this tab is seen again: it may be out of date. */
    auto_refresh_current_index: HallTab;
    /** There may be rooms for seven by now. */
    get_seven_room_status: undefined;
    'get-glory-list-data': undefined;
  }
}
