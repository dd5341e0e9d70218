import { expect, test, vi } from 'vitest';
import { dealWithImage, pictureScaling } from '#/base/picture_address';
import { settings } from '#/config/settings';

const { scaler, hosts } = settings.pictures;
const picture = `${hosts[0]}portrait/1 红.png?v=2`;
const scaled = `${scaler}?url=${encodeURIComponent(picture)}&auto-orient=1`;

test.each([
  ['square by default', { width: 100 }, '&w=128&h=128&m=1'],
  ['each side in its own bucket', { width: 300, height: 20 }, '&w=512&h=32&m=1'],
  ['edges of buckets', { width: 64, height: 65 }, '&w=64&h=128&m=1'],
  ['nothing below the first bucket', { width: 0, height: -5 }, '&w=32&h=32&m=1'],
  ['in its own shape', { width: 64, keepRatioByWidth: true }, '&w=64&m=1'],
  ['quality without a size', { qualityLevel: 80 }, '&s=80'],
  ['a height alone', { height: 50 }, '&s=100'],
])('asks for a reduced picture: %s', (_, scaling, size) => {
  vi.spyOn(pictureScaling, 'isOn').mockReturnValue(true);
  expect(dealWithImage(picture, scaling)).toBe(scaled + size);
});

test('leaves addresses alone that the proxy does not serve, or that ask it already', () => {
  expect(dealWithImage(picture, { width: 64 })).toBe(picture);
  vi.spyOn(pictureScaling, 'isOn').mockReturnValue(true);
  expect(dealWithImage('https://elsewhere.example/a.png', { width: 64 })).toBe('https://elsewhere.example/a.png');
  expect(dealWithImage(dealWithImage(picture, { width: 64 }), { width: 32 })).toBe(`${scaled}&w=64&h=64&m=1`);
  expect(dealWithImage(null)).toBe('');
  expect(dealWithImage(`${hosts[0]}half an emoji \ud83d.png`)).toMatch(scaler);
});
