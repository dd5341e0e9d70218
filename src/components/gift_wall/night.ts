import { sheet } from '#/base/screen';

/** Colours of the gift panel, dark so that the gifts shine. */
export const night = {
  ground: ['rgba(50, 32, 74, 0.98)', 'rgba(21, 13, 34, 0.99)'],
  ink: '#ffffff',
  soft: 'rgba(255, 255, 255, 0.62)',
  faint: 'rgba(255, 255, 255, 0.42)',
  line: 'rgba(255, 255, 255, 0.08)',
  tile: 'rgba(255, 255, 255, 0.07)',
  float: '#3a2854',
  gold: '#ffd98a',
} as const;

/** Small outlined buttons on it. */
export const pills = sheet({
  pill: {
    height: 28,
    paddingHorizontal: 12,
    borderRadius: 14,
    borderWidth: 0.8,
    borderColor: 'rgba(255, 255, 255, 0.28)',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  small: { height: 22, paddingHorizontal: 9, borderRadius: 11 },
});
