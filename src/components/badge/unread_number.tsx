import { useEffect } from 'react';
import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { numerals } from '#/base/numerals';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';
import { TesMarBadge } from '#/plugins/tesmar_badge/tesmar_badge';
import { sumOf, useBadges } from './use_badges';

/** The tab of the home page that a badge belongs to: messages, followed users, the first tab. */
export type UnreadNumberType = 'social' | 'attention' | 'quelvar';

/** Counted on the app's icon. The tab of messages counts some more. */
const ON_ICON: readonly BadgeType[] = [
  'systemMsgUnread',
  'privateMsgUnread',
  'friendApplyUnread',
  'cornerMsgUnread',
  'blindLikedMe',
  'followMeUnread',
  'makeSayhiMsgUnread',
];
const COUNTED: Record<UnreadNumberType, readonly BadgeType[]> = {
  social: [...ON_ICON, 'visitorUnread', 'likedMeUnread', 'companyCallHistoryUnread'],
  quelvar: ['dynamicUnread', 'match', 'taskFinished'],
  attention: ['attention'],
};

/** A red number, for as long as there is something to count. */
export function UnreadNumberWidget({ count }: { count: number }) {
  return <Pill count={count} color={colors.accent} height={16} />;
}

/** The badge of a tab of the home page: a number for messages, a dot for the others. */
export function NewUnreadNumberWidget({ type }: { type?: UnreadNumberType }) {
  const count = useUnread(type);
  if (type === 'social') return <Pill count={count} color={colors.accent} height={14} />;
  return count > 0 && <View style={s.dot} />;
}

const NOTHING: readonly BadgeType[] = [];
const countOnIcon = () => void TesMarBadge.updateBadgeCount(sumOf(ON_ICON));

function useUnread(type?: UnreadNumberType) {
  const count = useBadges(type ? COUNTED[type] : NOTHING, type === 'social' ? countOnIcon : undefined);
  useEffect(() => {
    if (type === 'attention')
      void BadgeManager.instance.learnBadgeCount('attention', dynamicAction.attentionTabUnread());
  }, [type]);
  return count;
}

function Pill({ count, color, height }: { count: number; color: string; height: number }) {
  if (count <= 0) return null;
  return (
    <View style={[s.pill, { backgroundColor: color, height: w(height), minWidth: w(height) }]}>
      <Txt size={12} color={colors.white} style={{ fontFamily: numerals, lineHeight: w(height) }}>
        {count > 99 ? '99+' : count}
      </Txt>
    </View>
  );
}

const ring = `0 0 0 1px ${colors.white}`;
const s = sheet({
  pill: { margin: 1, paddingHorizontal: 4, borderRadius: 16, alignItems: 'center', boxShadow: ring },
  dot: { margin: 1, width: 6, height: 6, borderRadius: 3, backgroundColor: colors.accent, boxShadow: ring },
});
