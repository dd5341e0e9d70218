import { provideEvents, provideMethods } from '#/platform/channel';

// Far halves that do nothing, because the app has no native code that needs them.

const nothing = () => {};

provideEvents('host_lifecycle/event', () => nothing);

provideMethods('com.tesmar.morva/trace_plugin', () => ({
  dumpPlatformDuration: () => 0,
  dumpHotStartStatus: () => false,
  dumpTraceEvent: () => [],
}));

provideMethods('morva.channel.global', () => ({ updateUserIdAndSession: nothing }));
provideMethods('morva.channel.im', () => ({ registerCustomMessageMethodName: nothing }));

const noAttribution = () => ({ dm_error: 1, error_msg: 'no attribution here' });
provideMethods('dorv_asa', () => ({ init: noAttribution, uploadAttribution: noAttribution }));

// Showing windows over other apps isn't supported.
provideMethods('com.tesmar.morva/method_tesmar_videocall_permissions', () => ({ checkFloatPermission: () => false }));
provideEvents('com.tesmar.morva/event_tesmar_videocall_permissions', () => nothing);
provideMethods('com.tesmar.morva/tesmar_videocall', () => ({
  showVideoCallRemind: nothing,
  cancelViewCallRemind: nothing,
}));
