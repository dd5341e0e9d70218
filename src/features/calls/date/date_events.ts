import * as events from '#/control/track/track_calls';

type Track = typeof events.trackRoomUserSwitchCompanyWaitPopup;

/** Whose request the popup shows: the host's, the user's own, or another guest's. */
export type Side = 'matchmaker' | 'asker' | 'invited';

export const popupEvents: Record<Side, { popup: Track; close: Track; click?: Track; reject?: Track }> = {
  matchmaker: {
    popup: events.trackRoomMatchMakerSwitchCompanyWaitPopup,
    close: events.trackRoomMatchMakerSwitchCompanyWaitClose,
    click: events.trackRoomMatchMakerSwitchCompanyWaitClick,
    reject: events.trackRoomMatchMakerSwitchCompanyWaitReject,
  },
  asker: { popup: events.trackRoomUserSwitchCompanyWaitPopup, close: events.trackRoomUserSwitchCompanyWaitClose },
  invited: {
    popup: events.trackRoomUserSwitchCompanyInvitedPopup,
    close: events.trackRoomUserSwitchCompanyInvitedClose,
    click: events.trackRoomUserSwitchCompanyInvitedClick,
    reject: events.trackRoomUserSwitchCompanyInvitedReject,
  },
};

/** The confirmation before a user asks for a date. */
export type Confirming = Record<'popup' | 'click' | 'close', Track>;

export const confirmEvents: Record<'matchmaker' | 'guest', Confirming> = {
  matchmaker: {
    popup: events.trackRoomMatchMakerSwitchCompanyConfirmPopup,
    click: events.trackRoomMatchMakerSwitchCompanyConfirmClick,
    close: events.trackRoomMatchMakerSwitchCompanyConfirmClose,
  },
  guest: {
    popup: events.trackRoomUserSwitchCompanyConfirmPopup,
    click: events.trackRoomUserSwitchCompanyConfirmClick,
    close: events.trackRoomUserSwitchCompanyConfirmClose,
  },
};
