import type { ApiResponse } from '#/api/api_common';
import { newUserGuideAction } from '#/api/new_user_guide';
import { isMap } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { json, marked } from '#/utils/prefs/pref';
import { dateText, dateTimeText } from '#/utils/time_util';

const DAY = 86_400_000;

/** The starts of the app on the last day that had any, by its date. */
const [getAppStarts, setAppStarts] = json('{user}_app_start', {}, isMap);
const [hasShownEditDialog, noteEditDialog] = marked('{user}_has_show_female_dialog_in_personal_page');

const USUAL_LIMIT = 3;
/** The most starts of the app that are counted on one day. The server can set another number. */
let femalePopCountLimit = USUAL_LIMIT;

const isRegisteredOn = (time: number) =>
  Dadavav.instance.currentLogonUser?.registerTime?.split(' ')[0] === dateTimeText(time).split(' ')[0];

const dataOf = async (answer: Promise<ApiResponse>) => (await answer).readOr({}, (data) => data);

/** What the prompts for new users depend on. */
export const NewUserGuideManager = {
  todayIsUserRegisterDay: () => isRegisteredOn(Dadavav.instance.getServerTimestampInMilliseconds()),
  todayIsNextDay: () => isRegisteredOn(Dadavav.instance.getServerTimestampInMilliseconds() - DAY),

  /** Counts a start of the app, up to the limit of the day. */
  setUpAppStartData() {
    const today = dateText();
    const known = getAppStarts()[today];
    const starts = Array.isArray(known) ? known : [];
    if (starts.length && starts.length >= femalePopCountLimit) return;
    setAppStarts({ [today]: [...starts, { [`appStart${starts.length}`]: false }] });
  },

  /** Whether a new female user is to be led to the mic. */
  async showDialogForUserWheat(): Promise<boolean> {
    const told = await dataOf(newUserGuideAction.doPostUserUpperWheat());
    if (!Object.keys(told).length) return false;
    femalePopCountLimit = typeof told.pop_num === 'number' ? told.pop_num : USUAL_LIMIT;
    return told.flag === 1;
  },

  /** Whether the user has already got the free card for the mic. */
  isGetLinkCard: async () => (await dataOf(newUserGuideAction.doPostQueryUserGetLinkCard())).flag === 1,

  /** Notes that a woman has begun to fill in her profile. `degree`: how complete it is, in percent. */
  profileChanged(degree: number) {
    const { gender, isPerfection } = Dadavav.instance.currentLogonUser ?? {};
    if (gender !== Gender.male && degree !== 100 && isPerfection === 1 && !hasShownEditDialog()) noteEditDialog();
  },
};
