import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { trackHallBannerClick } from '#/control/track/track_hall';
import { followLink } from '#/features/links/follow';
import type { DatingBanner } from '#/model/dating_hall';
import { showToastWidget } from '#/utils/toast/toast_util';

/** The server's banners among the rooms. */
export const HallBanners = ({ banners }: { banners: readonly DatingBanner[] }) => (
  <Carousel everyMs={4000} loop dots style={s.banners}>
    {banners.map((banner) => (
      <Tap
        key={banner.picUrl}
        sinks
        guard
        role="button"
        aria-label={banner.title}
        onPress={() => open(banner)}
        style={s.banner}
      >
        <Img src={banner.picUrl} width={351} radius={12} placeholder="images/banner_default.png" style={s.picture} />
      </Tap>
    ))}
  </Carousel>
);

function open({ jumpType, jumpUrl, title, type, goBack }: DatingBanner) {
  if (jumpType === 0) {
    const page = { banner_activity_url: jumpUrl, title, type, can_go_back: goBack === 1 };
    void nav.push('/banner_activity', page);
  } else if (jumpType === 3 || jumpType === 6) {
    followLink(jumpUrl);
  } else return showToastWidget('不支持该跳转');
  trackHallBannerClick(title);
}

const s = sheet({
  banners: { height: 82, marginBottom: 10 },
  /** The server scales pictures by their width alone. */
  picture: { aspectRatio: 351 / 82 },
  banner: { width: 351, height: 82, marginHorizontal: 12 },
});
