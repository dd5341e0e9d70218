import { Logger } from '#/base/logger';
import { permissions } from '#/platform/device/permissions';
import { action, click, keys, REAL_TIME, visit } from './event';

const SWITCH: Record<string, string | undefined> = { denied: '0', granted: '1' };
const notificationSwitch = click('notification_switch', (status: string) => ({ status }));

/** Whether the phone shows the app's notices. */
export async function trackNotifcationSwitch() {
  const status = SWITCH[await permissions.status('notifications')] ?? '2';
  Logger.info(`user permission status is ${status}`);
  notificationSwitch(status);
}

// Where it doesn't, a banner and then a dialog offer to change that.
export const trackNotificationBannerShow = click('notification_banner_show', (isGranted: boolean) => ({
  status: isGranted ? '0' : '1',
}));
export const trackNotificationBannerShowClick = click('notification_banner_show_click');
export const trackNotificationBannerShowClose = click('notification_banner_show_close');
export const trackNotificationPopupShow = click('notification_popup_show');
export const trackNotificationPopupClick = click('notification_popup_click');
export const trackNotificationPopupClose = click('notification_popup_close');

// A dialog asks for the permission to show windows over other apps.
export const trackFloatWindowGuideShow = visit('message_authorization_guide_show', () => ({ type: 1 }));
export const trackFloatWindowGuideClick = click('message_authorization_guide_click');
export const trackFloatWindowGuideClose = click('message_authorization_guide_close');

/** Invitations to rooms that arrive as notices, because the app is in the background. */
export const LocalNotificationTracker = {
  trackBackStageReceive: action('backstage_receive', keys('room_id', 'room_type'), REAL_TIME),
  trackBackStageClick: click('backstage_click', keys('room_id', 'room_type'), REAL_TIME),
};
