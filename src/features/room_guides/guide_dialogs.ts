// One module, loaded when the first guide comes due.
export { showFavorableReminderDialog } from './favorable_reminder_dialog';
export { showFollowBottomDialog } from './follow_bottom_dialog';
export { showLinkInviteDialog } from './link_invite_dialog';
