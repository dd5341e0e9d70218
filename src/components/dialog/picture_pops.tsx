import { useEffect } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { nav, useRoute } from '#/base/navigation';
import { h, screen, sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { CloseMark } from '#/components/close_mark';
import { settings } from '#/config/settings';
import { showQuestion } from '#/utils/dialog_util';

/** Pictures glow over a page this dark, and the white button below them can be seen. */
const dark = { dim: 0.68, safeArea: false };

/** Offers a first recharge. */
export const showPopAdPage = () => showQuestion(<PopAdPage />, dark);

function PopAdPage() {
  const route = useRoute();
  const { picture, button } = settings.firstChargeAd;
  return (
    <View>
      <Img src={picture} width={290} radius={16} />
      <Tap sinks onPress={() => nav.replace(route, '/personal/diamond')} style={s.recharge}>
        <Img src={button} width={228} />
      </Tap>
      <Tap accessibilityLabel="关闭" onPress={() => route.close()} style={[s.closeAd, { bottom: h(50) }]}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

interface PopPageProps {
  /** An address, also that of a file on the device. */
  imageUrl: string;
  jumpUrl?: string;
  openLink: (link: string) => void;
}

/** An activity that the home page announces. */
export const showPopPageView = (props: PopPageProps) => showQuestion(<PopPageView {...props} />, dark);

function PopPageView({ imageUrl, jumpUrl = '', openLink }: PopPageProps) {
  const route = useRoute();
  useEffect(() => maidianApi.upload('activity_pop_show', 'visit', { jump_url: jumpUrl }), [jumpUrl]);
  const open = () => {
    if (jumpUrl) {
      route.close();
      openLink(jumpUrl);
    }
    maidianApi.upload('activity_pop_click', 'click', { jump_url: jumpUrl });
  };
  return (
    <>
      <Tap sinks onPress={open}>
        <Img src={imageUrl} width={290} radius={16} fit="contain" style={s.picture} />
      </Tap>
      <Tap accessibilityLabel="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </>
  );
}

const s = {
  ...sheet({
    recharge: { position: 'absolute', left: 30, top: 290 },
    closeAd: { position: 'absolute', left: 130 },
    close: { marginTop: 39 },
  }),
  picture: { maxHeight: screen.height * 0.7 },
};
