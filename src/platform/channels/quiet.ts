import { provideEvents, provideMethods } from '#/platform/channel';

// Channels on which this app's own halves have nothing to do or to tell: what needs them doesn't exist here.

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

// Windows over other apps need code of Android's own.
provideMethods('com.tesmar.morva/method_tesmar_videocall_permissions', () => ({ checkFloatPermission: () => false }));
provideEvents('com.tesmar.morva/event_tesmar_videocall_permissions', () => nothing);
provideMethods('com.tesmar.morva/tesmar_videocall', () => ({
  showVideoCallRemind: nothing,
  cancelViewCallRemind: nothing,
}));
