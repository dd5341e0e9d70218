import { sheet } from '#/base/screen';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { click } from '#/control/track/event';
import { usePaidGreetings } from './use_paid_greetings';

const track = {
  menu: click('paysayhi_more'),
  rules: click('paysayhi_moreguize'),
  on: click('paysayhi_moreopenonoff'),
  off: click('paysayhi_moreocloseonoff'),
  isOff: click('paysayhi_moreocloseonoffqueren'),
};

/** Explains paid greetings, and turns them on and off. */
export function GreetingsMenuButton() {
  const greetings = usePaidGreetings();
  const open = async () => {
    track.menu();
    const [rules, turn] = ['规则说明', greetings?.isTurnedOn ? '关闭匹配' : '打开匹配'] as const;
    const choice = await showBottomPop({ items: [{ title: rules }, { title: turn }] });
    if (choice === rules) {
      track.rules();
      (await import('./rules_dialog')).showRules();
    } else if (choice && greetings) {
      track[greetings.isTurnedOn ? 'off' : 'on']();
      if (greetings.isTurnedOn && !(await isSure())) return;
      void greetings.turning.run();
    }
  };
  return (
    <Tap sinks guard role="button" aria-label="更多" onPress={() => void open()} style={s.button}>
      <Icon name="dots-three-bold" size={26} />
    </Tap>
  );
}

async function isSure(): Promise<boolean> {
  const title = '关闭聊聊交友匹配';
  const content = '关闭聊聊交友将不会再匹配到交友用户，也将失去领取现金奖励的机会';
  const buttons = { cancelText: '确认关闭', confirmText: '我再想想' };
  const isStaying = await showConfirmDialog({ title, content, ...buttons }, { dismissible: true });
  if (isStaying !== false) return false;
  track.isOff();
  return true;
}

const s = sheet({ button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' } });
