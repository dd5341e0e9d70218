import { EventChannel, MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const guard = new MethodChannel('com.tesmar.morva/method_tesmar_videocall_guard_service');
const guardEvents = new EventChannel('com.tesmar.morva/event_tesmar_videocall_guard_service');
const permission = new MethodChannel('com.tesmar.morva/method_tesmar_videocall_permissions');
const permissionEvents = new EventChannel('com.tesmar.morva/event_tesmar_videocall_permissions');
const reminder = new MethodChannel('com.tesmar.morva/tesmar_videocall');

// For calls that come while the app is in the background. Android only: elsewhere these do nothing.

const isAndroid = () => hostPlatform() === 'android';
const nothing = () => {};

/** Keeps the app running while a user is logged in. */
export const TesMarVideoCallGuard = {
  /** `status`: "onGuardServerStart" or "onGuardServerStop". The result ends it. */
  onStatus: (listener: (status: string) => void): (() => void) =>
    isAndroid() ? guardEvents.listen((status) => typeof status === 'string' && listener(status)) : nothing,

  /** Shows a notification in the status bar meanwhile. */
  async startGuardServer() {
    if (isAndroid()) await guard.invoke('start_guard_server', { title: '暖柚', content: '正在运行中' });
  },
  async stopGuardServer() {
    if (isAndroid()) await guard.invoke('stop_guard_server');
  },
};

/** The permission to show a window over other apps. */
export const TesMarVideoCallPermission = {
  checkFloatPermission: async () => isAndroid() && (await permission.invoke<boolean>('checkFloatPermission')) === true,
  /** Whether this build of the app can show such windows. */
  canBeRequested: async () => isAndroid() && permission.has('requestFloatPermission'),
  /** Opens the phone's settings. `onAnswer` gets the user's decision. */
  requestFloatPermission: async () =>
    (await TesMarVideoCallPermission.canBeRequested()) &&
    (await permission.invoke<boolean>('requestFloatPermission')) === true,
  /** The result ends it. */
  onAnswer: (listener: (isGranted: boolean) => void): (() => void) =>
    isAndroid() ? permissionEvents.listen((answer) => listener(answer === true)) : nothing,
};

interface VideoCallRemind {
  /** The caller. */
  uid: string;
  /** The path of the caller's portrait. */
  icon: string;
  title: string;
  desc: string;
  /** Opens the call. */
  deeplink: string;
}

interface CallHandlers {
  onAnswer?(): void;
  onHangUp?(): void;
  onJump?(): void;
}

/** Announces a call over other apps, and passes on the user's answer. */
export const TesMarVideoCallWidget = {
  registerCallHandler(handlers: CallHandlers) {
    if (!isAndroid()) return;
    const called = new Map([
      ['onAnswer', handlers.onAnswer],
      ['onHangUp', handlers.onHangUp],
      ['onJump', handlers.onJump],
    ]);
    reminder.setHandler(async (method) => called.get(method)?.());
  },

  // Without these, the call is only shown in the app.
  showVideoCallRemind(call: VideoCallRemind) {
    if (isAndroid()) reminder.invoke('showVideoCallRemind', call).catch(nothing);
  },
  cancelViewCallRemind() {
    if (isAndroid()) reminder.invoke('cancelViewCallRemind').catch(nothing);
  },
};
