import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { dynamicAction } from '#/api/dynamic_action';
import { numerals } from '#/base/numerals';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { BadgeManager, type BadgeType } from '#/control/badge_manager';
import { TesMarBadge } from '#/plugins/tesmar_badge/tesmar_badge';

/** Which tab of the home page a badge belongs to: messages, those whom one follows, the first tab. */
export type UnreadNumberType = 'social' | 'attention' | 'quelvar';

/** What counts as news of other people stands on the app's icon too; news about oneself only on the tab. */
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
  return <Pill count={count} color="#f75543" height={16} />;
}

/** The badge of a tab of the home page: a number for messages, a dot for the others. */
export function NewUnreadNumberWidget({ type }: { type?: UnreadNumberType }) {
  const count = useUnread(type);
  if (type === 'social') return <Pill count={count} color={colors.danger} height={14} />;
  return count > 0 && <View style={s.dot} />;
}

const sum = (types: readonly BadgeType[]) =>
  types.reduce((total, type) => total + BadgeManager.instance.getBadgeCount(type), 0);

function useUnread(type?: UnreadNumberType) {
  const [count, setCount] = useState(() => (type ? sum(COUNTED[type]) : 0));
  useEffect(() => {
    if (!type) return;
    const types = COUNTED[type];
    let recounts = 0;
    const recount = () => {
      recounts++;
      setCount(sum(types));
      if (type === 'social') void TesMarBadge.updateBadgeCount(sum(ON_ICON));
    };
    recount();
    for (const each of types) BadgeManager.instance.on(each, recount);
    // At the start only the server knows what there is to see; what is heard meanwhile is newer.
    if (type === 'attention')
      void dynamicAction.attentionTabUnread().then((unseen) => recounts === 1 && setCount(unseen));
    return () => {
      recounts++;
      for (const each of types) BadgeManager.instance.off(each, recount);
    };
  }, [type]);
  return count;
}

function Pill({ count, color, height }: { count: number; color: string; height: number }) {
  if (count <= 0) return null;
  return (
    <View style={[s.pill, { backgroundColor: color, height: w(height), minWidth: w(height) }]}>
      <Txt size={12} color="#ffffff" style={{ fontFamily: numerals, lineHeight: w(height) }}>
        {count > 99 ? '99+' : count}
      </Txt>
    </View>
  );
}

const ring = '0 0 0 1px #ffffff';
const s = sheet({
  pill: { margin: 1, paddingHorizontal: 4, borderRadius: 16, alignItems: 'center', boxShadow: ring },
  dot: { margin: 1, width: 6, height: 6, borderRadius: 3, backgroundColor: colors.danger, boxShadow: ring },
});
