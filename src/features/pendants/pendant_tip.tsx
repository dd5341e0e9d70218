import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { TipsWithAnimationWidget } from '#/components/tips_with_animation';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { getRoomDuvarurTipStatus, setRoomDuvarurTipStatus } from '#/utils/prefs/live_room';

/** Milliseconds until the pendant has come into view. */
const COMES = 300;

/** What the server says of the pendant beside it, once to each user. */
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

  if (!text) return null;
  return (
    <View style={s.tip}>
      <TipsWithAnimationWidget
        text={text}
        fontSize={12}
        displayTime={5000}
        triangleDirection="right"
        showAnimate={false}
        callback={() => setText('')}
      />
    </View>
  );
}

const s = sheet({
  tip: {
    position: 'absolute',
    right: 68,
    width: 200,
    height: 60,
    alignItems: 'flex-end',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
