import { provideEvents, provideMethods } from '#/platform/channel';

const nothing = () => {};

// Only Android has services that keep an app running.
provideMethods('com.tesmar.morva/method_tesmar_videocall_guard_service', () => ({
  start_guard_server: nothing,
  stop_guard_server: nothing,
}));
provideEvents('com.tesmar.morva/event_tesmar_videocall_guard_service', () => nothing);
