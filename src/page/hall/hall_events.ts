/** The hall's lists, in the order of their tabs. */
export type HallTab = 'live' | 'seven' | 'private' | 'chat';

type BackToTop = `dating-back-to-top-${HallTab}`;

declare module '#/base/events' {
  interface AppEvents extends Record<BackToTop, undefined> {
    // What others ask of the hall.
    /** All lists load anew. */
    'refresh-dating-force': undefined;
    /** A room's page has closed. */
    back_to_dating: undefined;
    /** The user has opened a chat room of their own. */
    get_my_chat_room_info: undefined;

    // What the hall and its lists tell each other.
    /** The list of this tab is seen again, and loads anew if it is old. */
    auto_refresh_current_index: HallTab;
    /** A good moment to look again for rooms for seven. */
    get_seven_room_status: undefined;
    'get-glory-list-data': undefined;
  }
}
