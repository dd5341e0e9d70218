import { linear } from '../drawing';
import { icon, type Pictures, picture } from '../picture';

/** A coin with a sign on it, lit from above. */
export const coin = (name: string, size: number, [light, dark]: [string, string]) => {
  const middle = size / 2;
  const sign = size * 0.54;
  return picture(
    size,
    size,
    `<defs>${linear('face', [light, dark])}${linear('rim', ['#ffffff/.85', '#ffffff/.15'])}</defs><circle cx="${middle}" cy="${middle}" r="${middle - 1}" fill="url(#face)" stroke="url(#rim)" stroke-width="1.4"/><ellipse cx="${middle}" cy="${size * 0.25}" rx="${size * 0.3}" ry="${size * 0.13}" fill="#fff" opacity=".22"/>${icon(name, sign, '#ffffff', (size - sign) / 2, (size - sign) / 2)}`,
  );
};

/** How a round of a wish auction ends, and who has bid most. */
export const bidding: Pictures = {
  auction_vol_btn: coin('gavel-fill', 44, ['#ffc14d', '#ff5c3c']),
  auciton_vol_error_btn: coin('gavel-fill', 44, ['#a996c9', '#6a5590']),
  auction_finish: coin('flag-checkered-fill', 44, ['#8f9bff', '#5a4bd8']),
  auction_rank_tips: coin('trophy-fill', 34, ['#ffd98a', '#e08a2c']),
};
