/*
 * Lets the user choose which of the given photos go into a moment, and hands the chosen ones back
 * to the caller. The view starts with the whole list chosen, and a tap can't take the last one
 * away. The result travels through the sheet's route: the button closes it with the chosen photos,
 * the cross in the head without a value. Nothing is posted here, as that is left to the caller.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { showSheet, useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Asks which new photos of the profile to post as a moment on a topic. Undefined for none. */
export async function showMomentSync(photos: readonly string[], topic: string): Promise<readonly string[] | undefined> {
  maidianApi.upload('new_pic_send_to_feed_popup', 'visit');
  const view = <PersonalDynamicSynchronization photos={photos} topic={topic} />;
  // Waits until the view calls route.close. The cross passes no value, so undefined stands for a
  // refusal below, and the click on agreement is reported in addition to the one on closing.
  const chosen = await showSheet<readonly string[]>(view, { full: true, dismissible: false, draggable: false });
  maidianApi.upload('new_pic_send_to_feed_close', 'click');
  if (chosen) maidianApi.upload('new_pic_send_to_feed_agree_click', 'click');
  return chosen;
}

function PersonalDynamicSynchronization({ photos, topic }: { photos: readonly string[]; topic: string }) {
  const route = useRoute();
  const [chosen, choose] = useState(photos);
  // True marks the press on back as handled, so it doesn't close the sheet. The user leaves by the
  // cross or the button.
  useBack(() => true);
  const toggle = (photo: string) => {
    const isChosen = chosen.includes(photo);
    if (isChosen && chosen.length === 1) return showToastWidget('请至少选择1张照片');
    // Filters the full list instead of adding to the chosen one, so the order of the photos is
    // kept. With a, b and c, taking b away gives a, c, and a second tap on b gives a, b, c again.
    choose(photos.filter((one) => (one === photo ? !isChosen : chosen.includes(one))));
  };
  return (
    <Panel foot={20}>
      <SheetHead title="一键发布至动态，收获更多的喜欢" onClose={() => route.close()} />
      <Strip contentContainerStyle={s.photos}>
        {photos.map((photo) => {
          const isChosen = chosen.includes(photo);
          return (
            <Tap key={photo} role="checkbox" aria-checked={isChosen} aria-label="照片" onPress={() => toggle(photo)}>
              <Img
                src={photo}
                width={photos.length > 1 ? 110 : 150}
                height={photos.length > 1 ? 110 : 150}
                radius={12}
              />
              <View style={[s.mark, isChosen && s.marked]}>
                {isChosen && <Icon name="check-bold" size={12} color={colors.white} />}
              </View>
            </Tap>
          );
        })}
      </Strip>
      <Txt size={14} color={colors.muted} style={s.topic}>
        {`#${topic}`}
      </Txt>
      <JhButton guard text="一键同步" onPressed={() => route.close(chosen)} width={260} style={s.button} />
    </Panel>
  );
}

const s = sheet({
  photos: { flexGrow: 1, justifyContent: 'center', gap: 12, paddingHorizontal: 16, paddingTop: 8 },
  mark: {
    position: 'absolute',
    right: 6,
    top: 6,
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 1.5,
    borderColor: colors.white,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  marked: { backgroundColor: colors.accent },
  topic: { marginTop: 14, textAlign: 'center' },
  button: { marginTop: 26, alignSelf: 'center' },
});
