import { View } from 'react-native';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { Controller, useModel } from '#/base/controller';
import { type Route, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { GiftTile } from '#/components/gift_tile';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import { PageFoot } from '#/components/page_foot';
import { Act } from '#/control/act';
import { click } from '#/control/track/event';
import { SetFriendGiftModel } from '#/model/relation';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showGiftExplanation } from './prompts';

const trackSave = click('closefriend_preservation');

class GiftChoice extends Controller {
  /** Undefined until both the gifts and the user's choice are loaded. */
  gifts?: readonly SetFriendGiftModel[];
  chosen?: SetFriendGiftModel;
  hasFailed = false;

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    this.hasFailed = false;
    this.update();
    const asked = Promise.all([userAction.fetchSetFriendGiftData(), userAction.fetchSelectedGiftData()]);
    const [offers, choice] = (await this.whileOpen(asked)) ?? [];
    const gifts = offers?.read((all) => readEach(all, SetFriendGiftModel));
    this.hasFailed = !gifts || choice?.errorCode !== 0;
    if (!this.hasFailed) {
      const chosen = choice?.read((data) => SetFriendGiftModel.fromJson(data));
      this.gifts = gifts;
      this.chosen = gifts?.find(({ id }) => id === chosen?.id) ?? gifts?.[0];
    }
    this.update();
  };

  choose(gift: SetFriendGiftModel) {
    this.chosen = gift;
    this.update();
  }

  readonly saving = this.own(
    new Act(async (page: Route) => {
      if (!this.chosen) return;
      trackSave();
      const answer = await userAction.submitFriendGiftData(this.chosen.id ?? 0);
      if (answer.errorCode !== 0) return toastFailure(answer);
      showToastWidget('设置成功');
      page.close();
    }),
  );
}

/** The gift by which others become close friends of the user. */
export default function SetFriendGiftPage({ fromPage }: { fromPage: string }) {
  const state = useModel(() => new GiftChoice());
  const { chosen, saving } = state;
  const route = useRoute();
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="设置密友礼物" action={<Help />} isInSheet={fromPage === 'LiveRoom'} />
      <View style={s.strip}>
        <Gifts state={state} />
      </View>
      <PageFoot>
        <JhButton text="保存" width={260} act={saving} onPressed={chosen && (() => void saving.run(route))} />
      </PageFoot>
    </View>
  );
}

function Gifts({ state }: { state: GiftChoice }) {
  const { gifts, chosen, hasFailed, load } = state;
  if (hasFailed) return <NotLoaded isLarge what="礼物" retry={load} />;
  if (!gifts) return null;
  if (!gifts.length)
    return (
      <Txt size={14} color={colors.faint} style={s.nothing}>
        暂无数据
      </Txt>
    );
  return (
    <Strip contentContainerStyle={s.gifts}>
      {gifts.map((gift) => (
        <GiftTile key={gift.id} gift={gift} isChosen={gift === chosen} onPress={() => state.choose(gift)} />
      ))}
    </Strip>
  );
}

const Help = () => (
  <Tap guard role="button" aria-label="密友礼物说明" onPress={showGiftExplanation} style={s.help}>
    <Icon name="question-fill" size={22} color={colors.muted} />
  </Tap>
);

const s = sheet({
  page: { flex: 1, alignItems: 'stretch', backgroundColor: colors.card },
  help: { width: 44, height: 44, marginRight: 6, alignItems: 'center', justifyContent: 'center' },
  strip: { flex: 1, minHeight: 150 },
  nothing: { textAlign: 'center' },
  gifts: { paddingHorizontal: 16, paddingVertical: 15, gap: 8 },
});
