import { newUserGuideAction } from '#/api/new_user_guide';
import { isMap } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { json, marked } from '#/utils/prefs/pref';
import { dateText, dateTimeText } from '#/utils/time_util';

const DAY = 86_400_000;

/** The starts of the app, by date. */
const [getAppStarts, setAppStarts] = json('{user}_app_start', {}, isMap);
const [hasShownEditDialog, noteEditDialog] = marked('{user}_has_show_female_dialog_in_personal_page');

/** The most starts of the app that are counted on one day, once the server has told it. */
let femalePopCountLimit: number | undefined;

const isRegisteredOn = (time: number) =>
  Dadavav.instance.currentLogonUser?.registerTime?.split(' ')[0] === dateTimeText(time).split(' ')[0];

const answerOf = async (asked: ReturnType<typeof newUserGuideAction.doPostUserUpperWheat>) =>
  (await asked).readOr({}, (data) => data);

/** What the prompts for new users depend on. */
export const NewUserGuideManager = {
  todayIsUserRegisterDay: () => isRegisteredOn(Dadavav.instance.getServerTimestampInMilliseconds()),
  todayIsNextDay: () => isRegisteredOn(Dadavav.instance.getServerTimestampInMilliseconds() - DAY),

  /** Counts a start of the app, up to the limit of the day. */
  setUpAppStartData() {
    femalePopCountLimit ??= 3;
    const [all, today] = [getAppStarts(), dateText()];
    const starts = Array.isArray(all[today]) ? all[today] : [];
    if (starts.length && starts.length >= femalePopCountLimit) return;
    const start = { [`appStart${starts.length}`]: false };
    setAppStarts({ ...(starts.length > 0 && all), [today]: [...starts, start] });
  },

  /** Whether a new female user is to be led to the mic. */
  async showDialogForUserWheat(): Promise<boolean> {
    const answer = await answerOf(newUserGuideAction.doPostUserUpperWheat());
    if (!Object.keys(answer).length) return false;
    femalePopCountLimit = typeof answer.pop_num === 'number' ? answer.pop_num : undefined;
    return answer.flag === 1;
  },

  /** Whether the user has already got the free card for the mic. */
  isGetLinkCard: async () => (await answerOf(newUserGuideAction.doPostQueryUserGetLinkCard())).flag === 1,

  /** Notes that a woman has begun to fill in her profile. `degree`: how complete it is, in percent. */
  profileChanged(degree: number) {
    const { gender, isPerfection } = Dadavav.instance.currentLogonUser ?? {};
    if (gender !== Gender.male && degree !== 100 && isPerfection === 1 && !hasShownEditDialog()) noteEditDialog();
  },
};
