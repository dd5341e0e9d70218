/*
 * Asks users for a portrait by showing a match that doesn't exist, as a dialog or as a banner. The
 * partner is a stock avatar of the other gender with a fixed percentage, and the banner adds a
 * random nickname fetched from the server. Both report their showing once, and both buttons close
 * the prompt and then go through upload.
 */
import { useEffect, useState } from 'react';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { useRoute } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showQuestion } from '#/utils/dialog_util';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { heOrShe } from '#/utils/user_texts';
import { MatchBanner, MatchCard } from './match_cards';
import { MatchPortraitAnimation } from './portraits';

// Users without a portrait aren't matched. These prompts ask for one, with a made-up partner.

export const showPortraitDialog = () => void showQuestion(<MatchFakeRecommendDialog />);

function MatchFakeRecommendDialog() {
  const route = useRoute();
  usePopUpTracked();
  return (
    <MatchCard
      head={<Pair percentage={90} />}
      title="请上传头像"
      text="上传头像后就能开启这段缘分啦！"
      button="上传头像"
      onPressed={() => {
        // Closing comes first, so the upload dialog doesn't end up beneath or behind this one.
        route.close();
        upload('fake_recommend_dialog');
      }}
      onClose={() => route.close()}
    />
  );
}

export function showPortraitBanner() {
  // The object's identity marks this very toast, for close to dismiss later.
  const key = {};
  const duration = DorvZTConfigManager.instance.dialogOffTime * 1000;
  const options = { key, dismissOtherToast: true, duration };
  showToastWidget(<MatchFakeTopWidget close={() => dismissKeyToast(key)} />, options);
}

function MatchFakeTopWidget({ close }: { close: () => void }) {
  // The title stays empty until the nickname arrives.
  const [nick, setNick] = useState('');
  usePopUpTracked();
  // The void matters: an effect may return a cleanup function or nothing, but not a promise. The
  // empty list keeps the name from changing on each redraw.
  useEffect(() => void userAction.doGetRandomNickname(otherGender()).then(setNick), []);
  return (
    <MatchBanner
      head={<Pair percentage={80} size={68} />}
      title={nick}
      text={`${heOrShe({ gender: otherGender() })}在等你聊天，上传头像后就能开启这段缘分啦！`}
      button="上传头像"
      onPressed={() => {
        close();
        upload('fake_top_dialog');
      }}
      onClose={close}
    />
  );
}

/**
 * Anything but female, including no logged-in user, leads to a female partner.
 */
const otherGender = () => (Dadavav.instance.currentLogonUser?.gender === Gender.female ? Gender.male : Gender.female);

/**
 * The user's own side isn't veiled, so an empty source falls back to the default avatar in
 * Portrait.
 */
const Pair = ({ percentage, size }: { percentage: number; size?: number }) => {
  const { femaleAvatar, maleAvatar } = matchAvatarUtil;
  const right = { src: otherGender() === Gender.male ? maleAvatar : femaleAvatar, isVeiled: true };
  const left = { src: Dadavav.instance.currentLogonUser?.portrait ?? '' };
  return <MatchPortraitAnimation left={left} right={right} percentage={percentage} size={size} />;
};

const track = (event: string, type: 'visit' | 'click') =>
  maidianApi.upload(event, type, { uid: String(Dadavav.instance.currentLogonUser?.id) });

/**
 * The empty list limits the report to one per mount, however often the prompt is redrawn.
 */
const usePopUpTracked = () => useEffect(() => track('fake_anonymous_private_chat_pop_up', 'visit'), []);

/**
 * The click event is the same for both prompts; fromPage is what tells them apart in the upload
 * flow.
 */
function upload(fromPage: string) {
  track('fake_anonymous_private_chat_click', 'click');
  void showQuickUploadAvatar({ uploadAvatarType: 'addAvatar', source: 'data_head_way', fromPage });
}
