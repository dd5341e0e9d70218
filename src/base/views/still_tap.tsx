import { useContext, useEffect, useState } from 'react';
import { Pressable, type PressableProps } from 'react-native';
import { RouteContext } from '#/base/navigation';
import { Finger } from '#/base/tap_guard';

/** What can be tapped and shows nothing of it: the place around a dialog or a sheet, which a tap closes. */
export function StillTap({ onPress, ...rest }: PressableProps) {
  const [finger] = useState(() => new Finger());
  const route = useContext(RouteContext);
  useEffect(() => {
    finger.show();
    return () => {
      if (route?.isOpen !== false) Finger.uncover(); // a page or sheet has told as it began to leave
    };
  }, [finger, route]);
  // biome-ignore lint/plugin: all others stand on this one or on Tap
  return <Pressable {...rest} onPress={onPress && ((event) => finger.isMeant(event) && onPress(event))} />;
}
