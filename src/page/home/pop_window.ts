import { activityAction } from '#/api/activity_action';
import { dealWithImage } from '#/base/picture_address';
import { listOf, record } from '#/base/record';
import { showPopPageView } from '#/components/dialog/picture_pops';
import { untilAnswered } from '#/control/until_told';
import { followLink } from '#/features/links/follow';
import { thisLogin } from '#/features/login/this_login';
import { prompt } from '#/features/room/prompt';
import { Dadavav } from '#/model/dadavav';
import { PopWindowCountListModel, PopWindowModel } from '#/model/pop_window';
import { fetchPicture } from '#/platform/picture';
import { PopWindowStorage } from '#/utils/pop_window_storage';
import { forSameUser } from '#/utils/same_user';
import { dateText } from '#/utils/time_util';

class PopWindows extends record({ popWindow: listOf(() => PopWindowModel) }) {}

/** Shows the first of the house's announcements that the user may still see and whose picture is there. */
export async function showPopWindow() {
  const answer = await untilAnswered(thisLogin(), activityAction.doGetPopWindowList);
  const windows = answer?.readOr([], (data) => PopWindows.fromJson(data).popWindow) ?? [];
  const first = await forSameUser(firstOf(windows));
  if (!first) return;
  const { counts, ...window } = first;
  prompt(() => {
    void PopWindowStorage.writePopWindowToFile(counts);
    void showPopPageView({ ...window, openLink: followLink });
  });
}

/** `counts`: how often each was shown, with this show. */
async function firstOf(windows: readonly (PopWindowModel | undefined)[]) {
  const now = Dadavav.instance.getServerTimestampInSeconds();
  const today = dateText(now * 1000).slice(0, -1); // as it is stored
  for (const window of windows) {
    const counts = (await PopWindowStorage.readPopWindowToFile()) ?? new PopWindowCountListModel();
    if (!window || !counts.show(window, today, now)) continue;
    const imageUrl = dealWithImage(window.picUrl);
    if (imageUrl && (await fetchPicture(imageUrl))) return { counts, imageUrl, jumpUrl: window.jumpUrl };
  }
}
