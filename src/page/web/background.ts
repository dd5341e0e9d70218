/**
 * The colour that a web page's address asks for behind it: "background_color=0xFFF5F5F5", or the same number in ten
 * decimal digits. Undefined for white and for addresses without a colour.
 */
export function backgroundOf(url: string): string | undefined {
  const [, written] = /background_color.(0x[\da-f]{8}|\d{10})/i.exec(url) ?? [];
  const argb = Number(written ?? WHITE);
  if (argb >= WHITE) return;
  const [alpha, red, green, blue] = [24, 16, 8, 0].map((shift) => (argb >>> shift) & 255);
  return `rgba(${red}, ${green}, ${blue}, ${(alpha ?? 255) / 255})`;
}

const WHITE = 0xffffffff;
