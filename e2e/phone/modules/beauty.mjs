import { provide } from '../native.mjs';
import { isIos, ofJava, ofObjectiveC } from '../sources.mjs';
import { effects } from './webrtc.mjs';

/** The app's own filter of what the camera sees. */
const filter = { strengths: [], isWorn: false };

/** What it does with the camera's picture. */
export const painted = () => (effects().includes('beauty') ? filter : undefined);

provide(
  'MorvaBeauty',
  isIos
    ? ofObjectiveC('modules/phone/ios')
    : ofJava('modules/phone/android/src/main/java/com/tesmar/morva/phone/BeautyModule.java'),
  {
    setLook(...strengths) {
      filter.strengths = strengths;
    },
    wear(picture) {
      filter.isWorn = Buffer.from(picture, 'base64').includes('PNG');
    },
  },
);
