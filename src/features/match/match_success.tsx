/*
 * Announces a found match either as a dialog or as a banner on top of the current page. Both build
 * a MatchAnswer from the news, a label for where it was shown and a way to close themselves. The
 * card's buttons then go through that model: the main one runs answer.chat and the close button
 * calls answer.decline. Portraits and tags come from the same two helpers.
 */
import { useEffect } from 'react';
import { useModel } from '#/base/controller';
import { nav, useBack, useRoute } from '#/base/navigation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showQuestion } from '#/utils/dialog_util';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { dismissKeyToast, showToastWidget } from '#/utils/toast/toast_util';
import { MatchAnswer, type MatchNews } from './match_answer';
import { MatchBanner, MatchCard } from './match_cards';
import { matchTags } from './match_tags';
import { MatchPortraitAnimation } from './portraits';

/**
 * The configured time is in seconds and timers want milliseconds, so 10 becomes 10000. It is read
 * anew for each announcement.
 */
const timeToAnswer = () => DorvZTConfigManager.instance.dialogOffTime * 1000;

/** Tells the user of a match, in a dialog that closes by itself after a while. */
export const showMatchDialog = (news: MatchNews) => void showQuestion(<MatchSuccessDialog news={news} />);

function MatchSuccessDialog({ news }: { news: MatchNews }) {
  const route = useRoute();
  const answer = useModel(() => new MatchAnswer(news, 'dialog', () => nav.remove(route)));
  // Running out of time calls giveUp, whereas closing by hand or going back calls decline.
  useEffect(() => answer.after(timeToAnswer(), answer.giveUp), [answer]);
  useBack(() => {
    answer.decline();
    return true;
  });
  return (
    <MatchCard
      head={<Pair news={news} />}
      tags={tagsOf(news.user)}
      button="立即聊天"
      act={answer.chat}
      onPressed={() => void answer.chat.run()}
      onClose={answer.decline}
    />
  );
}

/** The same as a banner, over other pages than the match page. */
export function showMatchBanner(news: MatchNews) {
  // A fresh object is equal to nothing but itself, so close can dismiss this toast without
  // touching a later one.
  const key = {};
  const close = () => dismissKeyToast(key);
  // The toast's own duration limits the banner, so the widget starts no timer as the dialog does.
  const options = { key, dismissOtherToast: true, duration: timeToAnswer() };
  showToastWidget(<MatchTopWidget news={news} close={close} />, options);
}

function MatchTopWidget({ news, close }: { news: MatchNews; close: () => void }) {
  const answer = useModel(() => new MatchAnswer(news, 'banner', close));
  return (
    <MatchBanner
      head={<Pair news={news} size={68} />}
      tags={tagsOf(news.user)}
      button="立即私信"
      act={answer.chat}
      onPressed={() => void answer.chat.run()}
      onClose={answer.decline}
    />
  );
}

/**
 * The size also decides on the hearts: the dialog passes none and gets them, the banner passes 68
 * and goes without.
 */
const Pair = ({ news: { user, matchValue }, size }: { news: MatchNews; size?: number }) => (
  <MatchPortraitAnimation
    left={{ src: Dadavav.instance.currentLogonUser?.portrait ?? '' }}
    right={{ src: matchAvatarUtil.getUserAvatar(user), isVeiled: true }}
    size={size}
    percentage={matchValue}
    isHappy={!size}
  />
);

/**
 * Gives undefined while nobody is logged in, since the tags compare two users.
 */
const tagsOf = (user: UserInfo) => {
  const me = Dadavav.instance.currentLogonUser;
  return me && matchTags(user, me);
};
