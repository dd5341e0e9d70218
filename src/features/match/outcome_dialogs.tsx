/*
 * Shows the dialogs around the outcome of a match: nobody found, both unlocked, and an explanation
 * of the progress. Each is a MatchCard inside showQuestion and closes through its own route. The
 * failure dialog hands a result back to whoever opened it, while the other two are opened without
 * waiting for an answer. The unlock dialog also reports its showing and both ways of leaving it.
 */
import { maidianApi } from '#/api/maidian';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { jumpUtil } from '#/components/open_person';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { showQuestion } from '#/utils/dialog_util';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { heOrShe } from '#/utils/user_texts';
import { MatchCard } from './match_cards';
import { MatchPortraitAnimation } from './portraits';

/** Tells that a search has found nobody. True if the user wants to try again. */
export const showMatchFailure = () => showQuestion<boolean>(<MatchErrorDialog />);

/**
 * Nobody was found, so a stock avatar stands in for the partner and no percentage is passed. Women
 * see the male avatar; everyone else, also without a logged-in user, sees the female one.
 */
function MatchErrorDialog() {
  const route = useRoute();
  const me = Dadavav.instance.currentLogonUser;
  const { femaleAvatar, maleAvatar } = matchAvatarUtil;
  const other = me?.gender === Gender.female ? maleAvatar : femaleAvatar;
  return (
    <MatchCard
      head={
        <MatchPortraitAnimation
          left={{ src: me?.portrait ?? '', isVeiled: true }}
          right={{ src: other, isVeiled: true }}
        />
      }
      title="匹配失败"
      text="你的缘分还在路上，再次尝试下吧～"
      button="再试一次"
      onPressed={() => route.close(true)}
      onClose={() => route.close()}
    />
  );
}

/** Tells that the two have unlocked each other, and leads to the other's page. */
export function showMatchUnlocked(user: UserInfo) {
  track('success_popup', 'visit', user);
  void showQuestion(<MatchUnlockDialog user={user} />);
}

/**
 * Neither portrait is veiled here, as the two may now see each other.
 */
function MatchUnlockDialog({ user }: { user: UserInfo }) {
  const route = useRoute();
  // The dialog closes before the jump, so the person's page doesn't open with the dialog still on
  // the stack.
  const look = () => {
    track('success_click', 'click', user);
    route.close();
    void jumpUtil.jumpToUserDataPage(user);
  };
  // Has its own event, which lets dismissals be counted apart from visits to the page.
  const close = () => {
    track('success_close', 'click', user);
    route.close();
  };
  return (
    <MatchCard
      head={
        <MatchPortraitAnimation
          left={{ src: Dadavav.instance.currentLogonUser?.portrait ?? '' }}
          right={{ src: matchAvatarUtil.getUserAvatar(user) }}
          isHappy
        />
      }
      title="恭喜解锁成功"
      text="可以揭开秘密面纱看到资料啦！聊天入口将在信息列表中展示。"
      button={`查看${heOrShe(user, '她')}的资料`}
      onPressed={look}
      onClose={close}
    />
  );
}

/**
 * The name is completed from what: success_popup becomes
 * anonymous_private_chat_unlock_success_popup. Without a logged-in user the uid is sent as the
 * text "undefined".
 */
const track = (what: string, type: 'visit' | 'click', { id }: UserInfo) =>
  maidianApi.upload(`anonymous_private_chat_unlock_${what}`, type, {
    to_uid: String(id),
    uid: String(Dadavav.instance.currentLogonUser?.id),
  });

/** Explains the progress towards unlocking. */
export const showMatchInfo = (procNum: number) => void showQuestion(<MatchInfoDialog procNum={procNum} />);

/**
 * There is nothing to decide, so the button and the close control do the same.
 */
function MatchInfoDialog({ procNum }: { procNum: number }) {
  const route = useRoute();
  const close = () => route.close();
  return (
    <MatchCard
      head={<Img src="images/match.intimate.png" width={292} height={150} style={s.picture} />}
      title={`当前亲密度 ${procNum}%`}
      text="每人发送10句话，可以解锁对方主页现在他也看不到你的头像哦～"
      button="知道啦"
      onPressed={close}
      onClose={close}
    />
  );
}

/**
 * The negative margins pull the picture up by 44 and let the title move 6 closer.
 */
const s = sheet({ picture: { marginTop: -44, marginBottom: -6 } });
