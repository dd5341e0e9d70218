import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Layer } from '#/base/views/layer';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { SettingCard } from '#/components/setting_rows';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import {
  trackCompanyCallPrivacySettingOption,
  trackCompanyCallPrivacySettingPageShow,
} from '#/control/track/track_calls';
import { untilDone } from '#/control/until_told';
import {
  type UserCompanyCallPrivacySettingItem,
  UserCompanyCallPrivacySettingManager,
} from '#/control/user/call_privacy_manager';
import { showToastWidget } from '#/utils/toast/toast_util';

const manager = UserCompanyCallPrivacySettingManager.instance;
const TIP = '可设置在私聊消息内谁可以对你打视频通话；当从三人间进入过viva后,不受此限制';

/** The choice who may start a video call with the user. */
export default function PrivacyCallVideoSetupPage() {
  const choice = useModel(() => new Choice());
  const [isTipShown, setTipShown] = useState(false);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="谁可以给我打视频" />
      <ScrollView contentContainerStyle={{ paddingBottom: screen.bottom + w(12) }}>
        <View style={s.head}>
          <Txt size={14} color={colors.faint}>
            谁可以给我打电话
          </Txt>
          <Tap role="button" aria-label="说明" hitSlop={12} onPress={() => setTipShown(!isTipShown)}>
            <Img src="images/room_song_question.png" width={17} height={17} style={s.clear} />
          </Tap>
        </View>
        <SettingCard>
          {manager.settingItems.map((item) => (
            <Tap
              key={item.index}
              guard
              role="radio"
              aria-checked={item.index === choice.marked.index}
              aria-label={item.text}
              onPress={() => void choice.choose(item)}
              style={s.row}
            >
              <Txt size={16} weight={500} color={colors.ink} style={s.words}>
                {item.text}
              </Txt>
              <Img
                src={`images/private_video_${item.index === choice.marked.index ? 'selected' : 'unselected'}.png`}
                width={18}
                height={18}
                style={s.clear}
              />
            </Tap>
          ))}
        </SettingCard>
        {isTipShown && (
          <Layer left={24} top={37} width={235}>
            <TipsWithAnimationWidget
              text={TIP}
              displayTime={5000}
              triangleDirection="up"
              left={108}
              showAnimate={false}
              fontSize={14}
              callback={() => setTipShown(false)}
            />
          </Layer>
        )}
      </ScrollView>
    </View>
  );
}

class Choice extends Controller {
  /** The choice with the mark, which moves before the server has answered. */
  marked = manager.currentItem;

  override onInit() {
    trackCompanyCallPrivacySettingPageShow();
    if (!manager.settingsLoaded) void untilDone(this, () => manager.queryPrivacySettings()).then(() => this.#reset());
  }

  async choose(item: UserCompanyCallPrivacySettingItem) {
    this.marked = item;
    this.update();
    trackCompanyCallPrivacySettingOption(item.index);
    if (await manager.setPrivacySetting(item.index)) return;
    this.#reset();
    showToastWidget('设置失败，请稍后重试');
  }

  #reset() {
    this.marked = manager.currentItem;
    this.update();
  }
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  head: { height: 36, marginLeft: 28, flexDirection: 'row', alignItems: 'center', gap: 5 },
  clear: { backgroundColor: 'transparent' },
  row: { height: 52, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1 },
});
