import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { h, screen, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { attempt } from '#/utils/attempt';
import { holdBackMessagePopTips } from './alerts';

interface SocialOnLiveWrapProps {
  /** For pages that show new messages themselves: no bubbles appear above them. */
  suppressMessagePopTips?: boolean;
  /** Without the floating button of the activities. */
  hidesActivities?: boolean;
  children: ReactNode;
}

/** The sheet for a chat or a list of people over a room. */
export function SocialOnLiveWrap({ suppressMessagePopTips, hidesActivities, children }: SocialOnLiveWrapProps) {
  const keyboard = useKeyboardHeight();
  useEffect(() => (suppressMessagePopTips ? holdBackMessagePopTips() : undefined), [suppressMessagePopTips]);
  return (
    <>
      <View style={[s.sheet, keyboard > 0 && s.tall]}>{children}</View>
      {!hidesActivities && keyboard === 0 && (
        <View style={s.over}>
          <Activities />
        </View>
      )}
    </>
  );
}

/** Loads the floating button of the activities. Set at start-up. */
export const activities: { load?: () => Promise<ComponentType> } = {};

function Activities() {
  const [Shown, setShown] = useState<ComponentType>();
  useEffect(() => {
    void attempt('activities over a sheet', async () => {
      const loaded = await activities.load?.();
      setShown(() => loaded);
    });
  }, []);
  return Shown && <Shown />;
}

const s = StyleSheet.create({
  sheet: {
    height: h(500),
    borderTopLeftRadius: w(16),
    borderTopRightRadius: w(16),
    overflow: 'hidden',
    backgroundColor: colors.ground,
  },
  tall: { height: h(600) },
  over: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    width: screen.width,
    height: screen.height,
    pointerEvents: 'box-none',
  },
});
