import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon, type IconName } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import type { Acting } from '#/components/act_words';
import { CloseCorner } from '#/components/close_corner';
import { JhButton } from '#/components/jh_button';

interface IconCardProps extends Acting {
  icon: IconName;
  /** Of the round ground on which it stands. */
  ground: readonly string[];
  title: string;
  button: string;
  onPress: () => void;
  /** What else there is to say. */
  children: ReactNode;
}

/** The content of a card that asks for one thing, under an icon. It closes from its corner. */
export const IconCard = ({ icon, ground, title, button, onPress, children, ...acting }: IconCardProps) => (
  <View style={s.card}>
    <Gradient colors={ground} direction="diagonal" style={s.picture}>
      <Icon name={icon} size={40} color={colors.white} />
    </Gradient>
    <Txt size={18} weight={600} color={colors.ink}>
      {title}
    </Txt>
    {children}
    <JhButton {...acting} text={button} onPressed={onPress} guard={!acting.act} width={180} style={s.button} />
    <CloseCorner />
  </View>
);

/** Where money is missing. */
export const PURSE = { icon: 'wallet-fill', ground: gradients.amber, button: '去充值' } as const;

const s = sheet({
  card: { paddingTop: 30, paddingHorizontal: 24, paddingBottom: 26, alignItems: 'center', gap: 10 },
  picture: {
    width: 80,
    height: 80,
    borderRadius: 40,
    marginBottom: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  button: { marginTop: 10 },
});
