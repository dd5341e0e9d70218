/*
 * Draws a carousel that holds the ranking banners first and the configured pictures after them.
 * Each ranking banner counts down to the end of its period and then has the shared `rankings` load
 * again; a new end time starts the next countdown. A tap on either kind goes through the same
 * function, which opens the link's page if there is an address.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { useNow } from '#/base/now';
import { int, type Json, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import type { RankingBanner, SpenderRankings } from './spender_rankings';

/** Above the private rooms: who spends the most there, and the server's banners. */
export function RankingBanners({ rankings }: { rankings: SpenderRankings }) {
  useRedraw(rankings);
  // The two lists belong together by index: the picture at `i` opens the link at `i`.
  const { exclusiveBannerPicture: pictures, exclusiveBannerLink: links } = DorvZTConfigManager.instance;
  if (!rankings.banners.length && !pictures.length) return null;
  // Titles and picture addresses serve as keys, so each has to be unique within its own list.
  return (
    <Carousel everyMs={4000} dots style={s.banners}>
      {rankings.banners.map((banner) => (
        <Tap key={banner.title} sinks guard role="button" onPress={() => open(banner.link)} style={s.banner}>
          <BannerRichWidget banner={banner} onEnd={() => void rankings.load()} />
        </Tap>
      ))}
      {pictures.map((picture, i) => (
        <Tap key={picture} sinks guard role="button" onPress={() => open(links[i])} style={s.banner}>
          <Img src={picture} width={351} placeholder="images/banner_default.png" style={s.picture} />
        </Tap>
      ))}
    </Carousel>
  );
}

/**
 * The default covers a banner without a link, for instance where `links` is shorter than
 * `pictures`. Without a `url` the tap does nothing.
 */
function open(link: Json = {}) {
  const [title, type] = [text('').read(link.title ?? ''), int(2).read(link.view_mode ?? 2)];
  if (link.url) void nav.push('/banner_activity', { banner_activity_url: String(link.url), title, type });
}

const PLACES = ['champion', 'secondplace', 'thirdplace'].map((place) => `images/banner_rich_${place}`);

function BannerRichWidget({ banner: { title, ranking }, onEnd }: { banner: RankingBanner; onEnd: () => void }) {
  const left = useSecondsUntil(ranking.endTime, onEnd);
  return (
    <>
      <Img src="images/banner_rich_background.png" width={351} height={90} />
      <View style={s.about}>
        <Txt size={20} weight={700} color={colors.gold}>
          {title}
        </Txt>
        <View style={s.time}>
          <Txt size={12} color={colors.gold} lines={1}>
            倒计时: {timeText(left, title === '周榜')}
          </Txt>
        </View>
      </View>
      <View style={s.best}>
        {PLACES.map((place, i) => (
          <View key={place} style={s.place}>
            <Img
              src={ranking.list[i]?.thumb || `${place}_avatar.png`}
              width={42}
              height={42}
              radius={21}
              style={s.portrait}
            />
            <Img src={`${place}.png`} width={54} height={62} style={s.frame} />
          </View>
        ))}
      </View>
    </>
  );
}

/** Counts down by the server's clock while the banner is in sight. */
function useSecondsUntil(end: number, onEnd: () => void): number {
  useNow(); // draws each second
  // Worked out afresh from the clock at each draw instead of counted down, so late or missed ticks
  // add no error. The lower bound keeps the value at 0 once the end has passed.
  const left = Math.max(0, end - Dadavav.instance.getServerTimestampInSeconds());
  const isOver = left === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each period
  useEffect(() => {
    // Runs when the time reaches zero, and again if a new `end` is already over too. A reload that
    // brings the same `end` doesn't run it, which prevents an endless loop of requests. `onEnd` is
    // a new function at each draw of the parent; as a dependency it would call again after each of
    // those draws.
    if (isOver) onEnd();
  }, [isOver, end]);
  return left;
}

/** The seconds that are left: "3天07:05:09", or without days. */
export function timeText(left: number, hasDays: boolean): string {
  // With 284,709 seconds left: 79 whole hours leave 7 after the days, 4745 whole minutes leave 5,
  // and 9 seconds remain. Together with 3 whole days this reads 3天07:05:09.
  const parts = [Math.trunc(left / 3600) % 24, Math.trunc(left / 60) % 60, left % 60];
  const time = parts.map((part) => String(part).padStart(2, '0')).join(':');
  // The hours wrap at 24 in both forms, so the one without days suits periods of up to a day:
  // 90,000 seconds would read 01:00:00.
  return hasDays ? `${Math.trunc(left / 86_400)}天${time}` : time;
}

/**
 * The portrait is 42 wide in a place of 54, hence `left: 6` to centre it. The frame comes after it
 * in the tree and so lies over it.
 */
const s = sheet({
  banners: { height: 90, marginBottom: 12 },
  banner: { width: 351, height: 90, marginHorizontal: 12, borderRadius: 16, overflow: 'hidden' },
  /** The server scales pictures by their width alone. */
  picture: { aspectRatio: 351 / 90 },
  about: { position: 'absolute', left: 16, top: 0, bottom: 0, justifyContent: 'center', gap: 8 },
  time: {
    height: 20,
    paddingHorizontal: 8,
    borderRadius: 10,
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
  best: { position: 'absolute', right: 12, top: 10, flexDirection: 'row', gap: 6 },
  place: { width: 54, height: 62 },
  portrait: { position: 'absolute', left: 6, top: 13, backgroundColor: 'transparent' },
  frame: { position: 'absolute', backgroundColor: 'transparent' },
});
