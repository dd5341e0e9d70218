import { sheet, w } from '#/base/screen';
import { gradients, colors as palette } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { HostRoleLevelTag } from '#/components/tag/user_tags';
import type { UserInfo } from '#/model/user';
import { getCharmHostTagLabel } from '#/utils/user_texts';

const isPlace = (rank = 0) => rank >= 1 && rank <= 10;

/** The user's place among last week's receivers or givers of gifts, or else the level as a matchmaker. */
export function RankBadge({ user }: { user: UserInfo }) {
  const { lastWeeklyGiftRank: week } = user;
  const { receiveRank, sendRank } = week ?? {};
  if (isPlace(receiveRank))
    return (
      <Badge
        place={receiveRank}
        label={getCharmHostTagLabel(user, week)}
        icon="images/charm_icon.png"
        colors={gradients.accent}
      />
    );
  if (isPlace(sendRank))
    return (
      <Badge
        place={sendRank}
        label={sendRank && sendRank <= 3 ? `荣耀榜NO.${sendRank}` : '荣耀嘉宾'}
        icon="images/glory_icon.png"
        colors={gradients.violet}
      />
    );
  return <HostRoleLevelTag user={user} />;
}

interface BadgeProps {
  place?: number;
  label: string;
  icon: string;
  colors: readonly string[];
}

function Badge({ place = 0, label, icon, colors }: BadgeProps) {
  const isOnPodium = place <= 3;
  return (
    <Gradient colors={colors} style={[s.badge, { paddingHorizontal: w(isOnPodium ? 5 : 10) }]}>
      {isOnPodium && <Img src={icon} width={16} height={16} style={s.clear} />}
      <Txt size={10} weight={500} color={palette.white}>
        {label}
      </Txt>
    </Gradient>
  );
}

const s = sheet({
  badge: { height: 16, borderRadius: 8, flexDirection: 'row', alignItems: 'center' },
  clear: { backgroundColor: 'transparent' },
});
