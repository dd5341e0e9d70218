import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { GrowingInput } from '#/base/views/growing_input';
import { Icon, type IconName } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ImEmojiWrap } from '#/components/emoji/im_emoji_wrap';
import { DynamicEditLoading } from '#/components/moments/edit_loading';
import { EmojiKey } from '#/components/moments/emoji_key';
import { TopicChips } from '#/components/moments/topic_chips';
import { WritingBar } from '#/components/moments/writing_bar';
import type { MomentPhoto } from '#/control/moments/publish_moment';
import { files } from '#/platform/storage/files';
import { getCity } from '#/utils/user_texts';
import { MOST_PHOTOS, type PublishPageProps, PublishState } from './publish_state';

/** Where a moment is written. Ends with what posting it has earned. */
export default function PublishActionPage(props: PublishPageProps) {
  const route = useRoute();
  const s = useModel(() => new PublishState(props, route));
  useRedraw(s.publishing);
  useBack(() => {
    void s.leave();
    return true;
  });
  const keyboard = useKeyboardHeight();
  return (
    <View style={styles.page}>
      <WritingBar
        title="发布动态"
        onClose={() => void s.leave()}
        done="发布"
        isReady={s.isReady}
        onDone={s.isReady ? s.publish : undefined}
      />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <GrowingInput
          ref={s.input}
          value={s.text}
          onChangeText={s.setText}
          lineHeight={25}
          least={4}
          size={17}
          onFocus={s.focused}
          onBlur={s.blurred}
          placeholder="分享你的新鲜事吧！"
        />
        <View style={styles.photos}>
          {s.photos.map((photo, i) => (
            <Photo key={photo.picture.path} photo={photo} index={i} onRemove={() => s.removePhoto(photo)} />
          ))}
          {s.photos.length < MOST_PHOTOS && (
            <Tap sinks role="button" aria-label="添加照片" onPress={s.addPhotos} style={[styles.photo, styles.add]}>
              <Icon name="plus-bold" size={26} color={colors.pale} />
            </Tap>
          )}
        </View>
        <Line icon="hash-bold" title="添加话题" onPress={s.addTopics} />
        <TopicChips topics={s.topics} onRemove={s.removeTopic} />
        {s.location ? (
          <View style={styles.line}>
            <Icon name="map-pin-fill" size={19} color={colors.accent} />
            <Txt size={15} color={colors.ink} style={styles.grow}>
              你的位置
            </Txt>
            <Txt size={14} color={colors.soft} lines={1}>
              {getCity(s.location)}
            </Txt>
            <Tap role="button" aria-label="去掉位置" onPress={() => s.setLocation('')} style={styles.remove}>
              <Icon name="x-bold" size={13} color={colors.pale} />
            </Tap>
          </View>
        ) : (
          <Line icon="map-pin-fill" title="添加位置" onPress={s.locate} />
        )}
      </ScrollView>
      <View style={[styles.tools, { paddingBottom: s.hasEmojis ? 0 : Math.max(keyboard, screen.bottom) + w(4) }]}>
        <Tap role="button" aria-label="照片" onPress={s.addPhotos} style={styles.tool}>
          <Icon name="image-bold" size={26} color={colors.ink} />
        </Tap>
        <EmojiKey writing={s} onPress={s.changeKeys} />
      </View>
      {s.hasEmojis && <ImEmojiWrap onEmoji={s.append} onDelete={s.deleteLast} />}
      {s.publishing.isUnderWay() && <DynamicEditLoading />}
    </View>
  );
}

const Line = ({ icon, title, onPress }: { icon: IconName; title: string; onPress: () => void }) => (
  <Tap role="button" onPress={onPress} style={styles.line}>
    <Icon name={icon} size={19} color={colors.soft} />
    <Txt size={15} color={colors.ink} style={styles.grow}>
      {title}
    </Txt>
    <Icon name="caret-right-bold" size={14} color={colors.pale} />
  </Tap>
);

interface PhotoProps {
  photo: MomentPhoto;
  index: number;
  onRemove: () => void;
}

function Photo({ photo: { picture }, index, onRemove }: PhotoProps) {
  const [address, setAddress] = useState<string>();
  useEffect(() => void files.address(picture.path).then(setAddress), [picture]);
  return (
    <View style={styles.photo}>
      <Img src={address} radius={8} style={styles.whole} />
      <Tap role="button" aria-label={`删除照片${index + 1}`} onPress={onRemove} style={styles.removePhoto}>
        <View style={styles.cross}>
          <Icon name="x-bold" size={11} color="#ffffff" />
        </View>
      </Tap>
    </View>
  );
}

const styles = sheet({
  page: { flex: 1, backgroundColor: colors.paper },
  content: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 30, gap: 12 },
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginBottom: 6 },
  photo: { width: 110, height: 110, borderRadius: 8 },
  add: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.ground },
  whole: { width: '100%', height: '100%' },
  removePhoto: { position: 'absolute', right: 0, top: 0, width: 40, height: 40, alignItems: 'flex-end', padding: 5 },
  cross: {
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, height: 44 },
  grow: { flex: 1 },
  remove: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center', marginRight: -12 },
  tools: {
    flexDirection: 'row',
    paddingHorizontal: 8,
    paddingTop: 4,
    borderTopWidth: 0.5,
    borderTopColor: colors.line,
  },
  tool: { width: 44, height: 40, alignItems: 'center', justifyContent: 'center' },
});
