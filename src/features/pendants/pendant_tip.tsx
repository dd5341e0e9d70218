import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { useTipTurn } from '#/features/room/tip_turns';
import { getRoomDuvarurTipStatus, setRoomDuvarurTipStatus } from '#/utils/prefs/live_room';

/** Milliseconds until the pendant has come into view. */
const COMES = 300;

/** What the server says of the pendant below it, once to each user. It stays beside the chat. */
export function PendantTip({ title }: { title: string }) {
  const [text, setText] = useState('');
  useEffect(() => {
    const timer = setTimeout(() => {
      const told = DorvZTConfigManager.instance.roomDuvarurShowTip[title];
      if (!told || getRoomDuvarurTipStatus(title)) return;
      setRoomDuvarurTipStatus(title);
      setText(told);
    }, COMES);
    return () => clearTimeout(timer);
  }, [title]);

  const isItsTurn = useTipTurn('besideChat', !!text);
  if (!text || !isItsTurn) return null;
  return (
    <View style={s.tip}>
      <TipsWithAnimationWidget
        text={text}
        fontSize={12}
        displayTime={5000}
        right={24}
        showAnimate={false}
        callback={() => setText('')}
      />
    </View>
  );
}

/** Where the pendant hangs close below the seats, one line has to do. */
export const isShort = screen.height < w(740);

const s = sheet({
  tip: {
    position: 'absolute',
    right: -4,
    bottom: 63,
    width: isShort ? 156 : 116,
    alignItems: 'flex-end',
    pointerEvents: 'none',
  },
});
