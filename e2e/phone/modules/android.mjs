import { readFileSync } from 'node:fs';
import { provide } from '../native.mjs';
import { isIos, ofJava } from '../sources.mjs';
import { call, ended } from './react_native.mjs';

/** The app's own module for Android. */
const source = 'modules/phone/android/src/main/java/com/tesmar/morva/phone/PhoneModule.java';
const [, TASK] = /HeadlessJsTaskConfig\("(\w+)"/.exec(readFileSync(source, 'utf8'));

let task = 0;
export const phone = {
  /** What its bar says of the app. */
  notice: undefined,
  /** Where rooms are heard from: headphones are plugged in. */
  output: 'headphones',
  isInCall: false,
  hasFoundPlace: false,
  /** In the background, too. The app ends a task that it doesn't know. */
  get hasTimers() {
    return !!this.notice && !ended.has(task);
  },
};

if (!isIos)
  provide('MorvaPhone', ofJava(source), {
    keepRunning(title, text) {
      if (!phone.notice) call('AppRegistry', 'startHeadlessTask', ++task, TASK, {});
      phone.notice = `${title} ${text}`;
    },
    rest() {
      phone.notice = undefined;
    },
    setInRoom(isInRoom, isSpeaking) {
      phone.output = 'headphones';
      phone.isInCall = isInRoom && isSpeaking;
    },
    async findPlace() {
      phone.hasFoundPlace = true;
      return { longitude: 121.47, latitude: 31.23 };
    },
    isMuted: () => false,
    isSilent: () => false,
  });
