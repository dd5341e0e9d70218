import { EventChannel, MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('com.tesmar.morva/network_diagnose');
const lines = new EventChannel('com.tesmar.morva/network_diagnose_event');

/** Measures the network, and reports its progress line by line. */
export const NetworkDiagnose = {
  /** Returns the report. */
  startAnalyze: (uid: string, config: object) => channel.invoke<string>('startAnalyze', { uid, config }),
  release: () => channel.invoke('release'),
  /** The result ends it. */
  onReceivedResult: (listener: (line: string) => void) => lines.listen((line) => listener(String(line))),
};
