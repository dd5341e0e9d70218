import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import type { TopicInfo } from '#/model/topic';

interface TopicPictureProps {
  topic: TopicInfo;
  size: number;
  /** Shown over the picture. */
  children?: ReactNode;
}

/** The picture of a topic, or a # if it has none, with the topic's badge in a corner. */
export const TopicPicture = ({ topic: { bgImg, tagImg }, size, children }: TopicPictureProps) => (
  <View style={s.box}>
    <Gradient colors={gradients.rose} style={[StyleSheet.absoluteFill, s.sign]}>
      <Icon name="hash-bold" size={size * 0.4} color={colors.white} />
    </Gradient>
    <Img src={bgImg} width={size} height={size} />
    {!!bgImg && <Gradient colors={gradients.shade} direction="down" style={StyleSheet.absoluteFill} />}
    {!!tagImg && <Img src={tagImg} height={20} fit="contain" style={s.tag} />}
    {children}
  </View>
);

const s = sheet({
  sign: { alignItems: 'center', justifyContent: 'center' },
  box: { borderRadius: 12, overflow: 'hidden' },
  tag: { position: 'absolute', right: 0, top: 0, backgroundColor: 'transparent' },
});
