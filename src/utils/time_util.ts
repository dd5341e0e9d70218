const DAY = 86_400_000;

/** The number of the day since 1970. It changes at midnight UTC, whatever the phone's time zone. */
export const getDaysFromUnixEpoch = () => Math.floor(Date.now() / DAY);

/** The phone's date as it stands in stored keys and values: 2024年03月02日. */
export function dateText(time = Date.now()): string {
  const date = new Date(time);
  const two = (part: number) => String(part).padStart(2, '0');
  return `${date.getFullYear()}年${two(date.getMonth() + 1)}月${two(date.getDate())}日`;
}

/** Periods of 24 hours since a time as the server writes it, "2024-03-02 18:30:00". NaN for any other text. */
export function daysSince(text: string): number {
  const time = text.length > 10 ? text.replace(' ', 'T') : `${text}T00:00`; // a date alone would be one in UTC
  return Math.trunc((Date.now() - Date.parse(time)) / DAY);
}
