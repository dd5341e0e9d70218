import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { Backdrop } from '#/components/backdrop';
import type { Management, ManagementChoice } from './management';
import { reportFromCard } from './report_user';
import type { UserCard } from './user_card';

interface CardToolsProps {
  card: UserCard;
  management: Management;
}

/** Beside the portrait: to report the user, to keep order, and the user's wishes. */
export function CardTools({ card, management }: CardToolsProps) {
  useRedraw(management);
  const { isOwn, route, userInfo } = card;
  const { choices } = management;
  const report = () => {
    management.toggle(false);
    reportFromCard(card);
  };
  const showWishes = () => void nav.replace(route, '/auction/relation', { target_id: userInfo.id });
  const isOpen = management.showManagementMenu && choices.length > 0;
  return (
    <>
      {isOpen && <Backdrop name="收起" onClose={() => management.toggle(false)} />}
      <View style={s.tools}>
        <View style={s.row}>
          {!isOwn && <Tool icon="warning-circle-fill" title="举报" onPress={report} />}
          {choices.length > 0 && (
            <Tool icon="gear-six-fill" title="管理" isOpen={isOpen} onPress={() => management.toggle()} />
          )}
          <Tool icon="star-fill" title="心愿清单" onPress={showWishes} />
        </View>
        {isOpen && (
          <View role="menu" style={s.menu}>
            {choices.map((choice) => (
              <Choice key={choice.title} {...choice} />
            ))}
          </View>
        )}
      </View>
    </>
  );
}

interface ToolProps {
  icon: IconName;
  title: string;
  isOpen?: boolean;
  onPress: () => void;
}

const Tool = ({ icon, title, isOpen, onPress }: ToolProps) => (
  <Tap role="button" aria-expanded={isOpen} onPress={onPress} style={s.tool}>
    <View style={s.icon}>
      <Icon name={icon} size={22} color={colors.faint} />
    </View>
    <Txt size={10} color={colors.faint}>
      {title}
    </Txt>
  </Tap>
);

const Choice = ({ title, isUndo, act }: ManagementChoice) => (
  <Tap role="menuitem" onPress={() => act.run()} style={s.choice}>
    <ActWords act={act}>
      <Txt size={14} weight={500} color={isUndo ? colors.pale : colors.white}>
        {title}
      </Txt>
    </ActWords>
  </Tap>
);

const s = sheet({
  tools: { position: 'absolute', left: 8, top: 8 },
  row: { flexDirection: 'row' },
  tool: { minWidth: 44, height: 52, alignItems: 'center', justifyContent: 'center', gap: 3 },
  icon: { height: 26, justifyContent: 'center' },
  menu: {
    alignSelf: 'flex-start',
    width: 96,
    marginLeft: 4,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: colors.dusk,
  },
  choice: {
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 0.5,
    borderColor: colors.glass,
  },
});
