import { provideEvents, provideMethods } from '#/platform/channel';
import { keepRunning, rest } from '#/platform/device/running';

const nobody = (_status: string) => {};
let tell = nobody;

provideMethods('com.tesmar.morva/method_tesmar_videocall_guard_service', () => ({
  start_guard_server({ title, content }: { title: string; content: string }) {
    keepRunning('login', title, content);
    tell('onGuardServerStart');
  },
  stop_guard_server() {
    rest('login');
    tell('onGuardServerStop');
  },
}));

provideEvents('com.tesmar.morva/event_tesmar_videocall_guard_service', (send) => {
  tell = send;
  return () => {
    tell = nobody;
  };
});
