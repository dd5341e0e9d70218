import type { Server } from './server';

type City = [province: string, city: string, latitude: number, longitude: number];

const CITIES: City[] = [
  ['浙江省', '杭州市', 30.27, 120.16],
  ['浙江省', '宁波市', 29.87, 121.55],
  ['上海市', '上海市', 31.23, 121.47],
  ['江苏省', '南京市', 32.06, 118.8],
  ['江苏省', '苏州市', 31.3, 120.58],
  ['北京市', '北京市', 39.9, 116.41],
  ['天津市', '天津市', 39.08, 117.2],
  ['广东省', '广州市', 23.13, 113.26],
  ['广东省', '深圳市', 22.54, 114.06],
  ['四川省', '成都市', 30.57, 104.07],
  ['重庆市', '重庆市', 29.56, 106.55],
  ['湖北省', '武汉市', 30.59, 114.31],
  ['湖南省', '长沙市', 28.23, 112.94],
  ['河南省', '郑州市', 34.75, 113.63],
  ['山东省', '济南市', 36.65, 117.12],
  ['陕西省', '西安市', 34.34, 108.94],
  ['福建省', '厦门市', 24.48, 118.09],
  ['辽宁省', '沈阳市', 41.81, 123.43],
];

/** Answers requests of `platform/`, which are no part of the app's API. */
export function servePhones(server: Server) {
  /** Names a place: the nearest city it knows. */
  server.handle('/sandbox/place', ({ query }) => {
    const distance = ([, , latitude, longitude]: City) =>
      Math.hypot(latitude - Number(query.get('latitude')), longitude - Number(query.get('longitude')));
    const [province, city] = CITIES.reduce((near, next) => (distance(next) < distance(near) ? next : near));
    return { country: '中国', countryCode: 'CN', province, state: province, city };
  });

  /** An app reports where it has uploaded its log. */
  server.handle('/api/client/diagnosis/log/collection/result/update', () => ({ dm_error: 0 }));
}
