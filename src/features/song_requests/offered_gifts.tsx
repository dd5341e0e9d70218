import type { ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, View, type ViewStyle } from 'react-native';
import { Controller } from '#/base/controller';
import { colors } from '#/base/theme';
import { NotLoaded } from '#/components/not_loaded';
import type { GiftModel } from '#/model/gift';

/** Gifts of which the user chooses one. */
export class OfferedGifts extends Controller {
  /** Undefined until they are loaded. */
  gifts?: readonly GiftModel[];
  hasFailed = false;

  constructor(readonly ask: () => Promise<readonly GiftModel[] | undefined>) {
    super();
  }

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    this.hasFailed = false;
    this.update();
    const gifts = await this.whileOpen(this.ask());
    this.gifts = gifts ?? this.gifts;
    this.hasFailed = !gifts;
    this.update();
  };
}

interface OffersProps {
  offer: OfferedGifts;
  /** Shown in place of an empty list. */
  nothing: ReactNode;
  /** Of what is shown in place of gifts. */
  style: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** The gifts as its children show them, or why there are none. */
export function Offers({ offer: { gifts, hasFailed, load }, nothing, style, children }: OffersProps) {
  if (gifts?.length) return children;
  if (hasFailed) return <NotLoaded what="礼物" retry={load} style={style} />;
  if (!gifts) return <ActivityIndicator color={colors.accentSoft} style={style} />;
  return <View style={style}>{nothing}</View>;
}
