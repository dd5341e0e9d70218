import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { w } from '#/base/screen';
import { gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import type { UserInfo } from '#/model/user';

interface FaceTileProps {
  /** Without a user the place stays empty. */
  user?: UserInfo;
  width: number;
  height: number;
  radius: number;
  /** Height of the dark gradient behind the words. */
  shade: number;
  blur?: number;
  children?: ReactNode;
}

/** A portrait with a few words over its lower edge. */
export function FaceTile({ user, width, height, radius, shade, blur, children }: FaceTileProps) {
  const box = { width: w(width), height: w(height), borderRadius: w(radius) };
  if (!user) return <View style={box} />;
  const face = { width, height, blur, placeholder: 'images/avatar_default.png' };
  return (
    <View style={[s.tile, box]}>
      <Img src={user.portrait} {...face} />
      <Gradient colors={gradients.shade} direction="down" style={[s.shade, { height: w(shade) }]}>
        {children}
      </Gradient>
    </View>
  );
}

const s = StyleSheet.create({
  tile: { overflow: 'hidden' },
  shade: { position: 'absolute', left: 0, right: 0, bottom: 0, justifyContent: 'flex-end' },
});
