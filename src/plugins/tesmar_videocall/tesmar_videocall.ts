import { EventChannel, MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const guard = new MethodChannel('com.tesmar.morva/method_tesmar_videocall_guard_service');
const guardEvents = new EventChannel('com.tesmar.morva/event_tesmar_videocall_guard_service');
const permission = new MethodChannel('com.tesmar.morva/method_tesmar_videocall_permissions');
const permissionEvents = new EventChannel('com.tesmar.morva/event_tesmar_videocall_permissions');
const reminder = new MethodChannel('com.tesmar.morva/tesmar_videocall');

// What Android alone has for calls that come while the app is away. Elsewhere all of it does nothing.

const isAndroid = () => hostPlatform() === 'android';
const nothing = () => {};

/** Keeps the app running for as long as its user is logged in. */
export const TesMarVideoCallGuard = {
  /** Hears "onGuardServerStart" and "onGuardServerStop". The result ends it. */
  onStatus: (listener: (status: string) => void): (() => void) =>
    isAndroid() ? guardEvents.listen((status) => typeof status === 'string' && listener(status)) : nothing,

  /** The phone says in its bar that the app runs. */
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
  /** Not every build of the app can show such windows. */
  canBeRequested: async () => isAndroid() && permission.has('requestFloatPermission'),
  /** Leads to the phone's settings. What the user decides there is told to `onAnswer`. */
  requestFloatPermission: async () =>
    (await TesMarVideoCallPermission.canBeRequested()) &&
    (await permission.invoke<boolean>('requestFloatPermission')) === true,
  /** The result ends it. */
  onAnswer: (listener: (isGranted: boolean) => void): (() => void) =>
    isAndroid() ? permissionEvents.listen((answer) => listener(answer === true)) : nothing,
};

interface VideoCallRemind {
  /** Who calls. */
  uid: string;
  /** Path of his portrait. */
  icon: string;
  title: string;
  desc: string;
  /** Leads to the call. */
  deeplink: string;
}

interface CallHandlers {
  onAnswer?(): void;
  onHangUp?(): void;
  onJump?(): void;
}

/** Announces a call over other apps, and tells what the user does about it. */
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

  // Nobody waits for these, and a phone that can't do it shows the call in the app alone.
  showVideoCallRemind(call: VideoCallRemind) {
    if (isAndroid()) reminder.invoke('showVideoCallRemind', call).catch(nothing);
  },
  cancelViewCallRemind() {
    if (isAndroid()) reminder.invoke('cancelViewCallRemind').catch(nothing);
  },
};
