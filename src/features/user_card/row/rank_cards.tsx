import { maidianApi } from '#/api/maidian';
import { nav } from '#/base/navigation';
import { gradients } from '#/base/theme';
import { Img } from '#/base/views/img';
import { getNobliLevelName, NobleManager } from '#/control/noble_manager';
import { isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { SmallCard } from './small_card';

export function NobleCardWidget({ user }: { user: UserInfo }) {
  const name = getNobliLevelName(user.nobleInfo?.noble ?? 0);
  if (!name) return null;
  const open = () => {
    void nav.push('/personal/noble', { defalut_open_tag: -1 });
    maidianApi.upload('card_noble_click', 'click');
  };
  return (
    <SmallCard
      badge={
        <Img src={NobleManager.pictureOf('noble_icon', user.nobleInfo?.noble)} width={30} height={30} style={CLEAR} />
      }
      title="贵族"
      ground={gradients.dusk}
      words={`${name}贵族`}
      onPress={open}
    />
  );
}

export function UserLevelCardWidget({ user }: { user: UserInfo }) {
  const level = user.levelInfo?.level ?? 0;
  const open = () =>
    isMe(user.id) ? nav.push('/personal/user_level') : nav.push('/personal/other_user_level', { uid: user.id });
  return (
    <SmallCard
      badge={<Img src={badgeOf(level)} width={30} height={30} style={CLEAR} />}
      title="用户等级"
      ground={gradients.blue}
      words={user.canUsedDirectly ? `Lv.${level}` : '…'}
      onPress={open}
    />
  );
}

/** From these levels on the badge is a finer one. */
const STEPS = [10, 25, 40, 60, 80];
const badgeOf = (level: number) => {
  const step = STEPS.filter((least) => level >= least).length;
  return `images/user_level_${step || 'default'}.png`;
};

const CLEAR = { backgroundColor: 'transparent' };
