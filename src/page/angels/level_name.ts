const NAMES: Record<number, string> = { 1: '一级', 2: '二级' };

export const levelName = (level: number) => `${NAMES[level] ?? `${level}级`}天使`;
