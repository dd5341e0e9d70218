import { activityAction } from '#/api/activity_action';
import { dealWithImage } from '#/base/picture_address';
import { listOf, record } from '#/base/record';
import { showPopPageView } from '#/components/dialog/picture_pops';
import { followLink } from '#/features/links/follow';
import { prompt } from '#/features/room/prompt';
import { Dadavav } from '#/model/dadavav';
import { PopWindowCountListModel, PopWindowModel } from '#/model/pop_window';
import { fetchPicture } from '#/platform/picture';
import { PopWindowStorage } from '#/utils/pop_window_storage';
import { dateText } from '#/utils/time_util';

class PopWindows extends record({ popWindow: listOf(() => PopWindowModel) }) {}

/** Shows the first announcement that hasn't been shown often enough yet and whose picture can be loaded. */
export async function showPopWindow() {
  const answer = await activityAction.doGetPopWindowList();
  const first = await firstOf(answer.readOr([], (data) => PopWindows.fromJson(data).popWindow));
  if (!first) return;
  const { counts, ...window } = first;
  prompt(() => {
    void PopWindowStorage.writePopWindowToFile(counts);
    void showPopPageView({ ...window, openLink: followLink });
  });
}

/** `counts`: how often each was shown, including this time. */
async function firstOf(windows: readonly (PopWindowModel | undefined)[]) {
  const now = Dadavav.instance.getServerTimestampInSeconds();
  const today = dateText(now * 1000).slice(0, -1); // stored without 日
  for (const window of windows) {
    const counts = (await PopWindowStorage.readPopWindowToFile()) ?? new PopWindowCountListModel();
    if (!window || !counts.show(window, today, now)) continue;
    const imageUrl = dealWithImage(window.picUrl);
    if (imageUrl && (await fetchPicture(imageUrl))) return { counts, imageUrl, jumpUrl: window.jumpUrl };
  }
}
