/*
 * Shows a woman in the audience what the love fund holds for her, as a tag that leads to a web
 * page. `LoveFund` loads the amount some time after the view has appeared, and `LoveMoney` decides
 * whether to show it. The amount stays 0, and the tag hidden, for matchmakers, for users who are
 * not women, and for women with six hours or more on the mic. The host's reminder is exported
 * along with it.
 */
import { activityAction } from '#/api/activity_action';
import { Controller, useModel } from '#/base/controller';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { HeadTag } from '#/features/room/head_tag';
import { AFTER_PICTURES } from '#/features/room/room_feature';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { LoveFundReminder } from './love_fund_reminder';

/** Seconds on the mic after which a woman needs no encouragement any more. */
const SIX_HOURS = 21_600;

/** What the love fund has for a woman who has hardly been on a mic. */
class LoveFund extends Controller {
  yuan = 0;

  override onInit() {
    const me = Dadavav.instance.currentLogonUser;
    if (me?.gender === Gender.female && !Dadavav.instance.isMatchmaker())
      this.after(AFTER_PICTURES, () => void this.#load());
  }

  async #load() {
    // Both requests go out at once, so the amount is fetched even if the time then rules it out.
    const [time, fund] = await Promise.all([
      activityAction.doGetUserThreeLinkTime(),
      activityAction.doGetLoveFundRewardDetail(),
    ]);
    // The fallback is the limit itself: an answer without a time counts as 21,600 seconds, which
    // is not below the limit, and leaves the amount at 0.
    const seconds = time.readOr(SIX_HOURS, ({ three_link_time }) => Number(three_link_time ?? SIX_HOURS));
    if (seconds < SIX_HOURS) this.yuan = fund?.readOr(0, ({ reward_total }) => Number(reward_total ?? 0)) ?? 0;
    this.update();
  }
}

/** The web page about it hangs among the pendants. */
const pageForWomen = () => duvArurConfig.activityList.find(({ title }) => title === 'female');

function jumpToFemaleLoveH5({ liveId, roomId }: RoomInfo) {
  // The page is looked up again at the tap; if there is none by then, `jumpUrl` is undefined and
  // nothing opens.
  const { jumpUrl, height } = pageForWomen() ?? {};
  if (jumpUrl) void WebPageDialog.show(jumpUrl, { height, queryParams: { live_id: liveId, room_id: roomId } });
}

function LoveMoney({ room }: RoomViewProps) {
  const { yuan } = useModel(() => new LoveFund());
  if (yuan <= 0 || room.isOwner || isProfitHidden() || !pageForWomen()?.jumpUrl) return null;
  return (
    <HeadTag
      icon="live_room_takefund_pop_icon"
      text={`恋爱基金${yuan}元`}
      onPress={() => jumpToFemaleLoveH5(room.roomInfo)}
    />
  );
}

/**
 * Checked outside `LoveMoney`, so that rooms without a matchmaker create no `LoveFund` and send no
 * requests.
 */
const InLiveRooms = ({ room }: RoomViewProps) => room.kind.hasMatchmaker && <LoveMoney room={room} />;

export const loveFundViews = { underAudience: InLiveRooms, hostReward: LoveFundReminder } satisfies FeatureViews;
