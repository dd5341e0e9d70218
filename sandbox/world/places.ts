const CODES = `
110000 北京 120000 天津 310000 上海 500000 重庆 130000 河北 140000 山西 210000 辽宁 220000 吉林 230000 黑龙江 320000 江苏
330000 浙江 340000 安徽 350000 福建 360000 江西 370000 山东 410000 河南 420000 湖北 430000 湖南 440000 广东 460000 海南
510000 四川 520000 贵州 530000 云南 610000 陕西 620000 甘肃 630000 青海 710000 台湾 150000 内蒙古 450000 广西 540000 西藏
640000 宁夏 650000 新疆 810000 香港 820000 澳门`;
const provinces = new Map(Array.from(CODES.matchAll(/(\d+)\s+(\S+)/g), ([, code, name]) => [code, name]));

/** 浙江省 is 浙江. */
export const shortPlace = (place: string) => place.replace(/(省|市|特别行政区|(壮族|回族|维吾尔)?自治区)$/, '');

/** Whether a place lies in the wanted province, given by code or name. Some names mean anywhere. */
export function isIn(wanted: string, location: string): boolean {
  const anywhere = ['', '不限', '全部', '中华人民共和国'].includes(wanted);
  return anywhere || location.startsWith(shortPlace(provinces.get(wanted) ?? wanted));
}
