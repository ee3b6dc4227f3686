const firstWords = '晨光 浅夏 星河 白露 清欢 长街 山月 落霞 远方 初雪 微澜 竹影'.split(' ')
const lastWords = '小筑 来信 少年 姑娘 电台 同学 不晚 有声 正好 未眠 慢慢 先生'.split(' ')

/** For people who are too many to be named by hand. Each number has its own. */
export function madeUpName(number: number): string {
  const round = Math.floor(number / 144)
  return `${firstWords[number % 12]}${lastWords[Math.floor(number / 12) % 12]}${round || ''}`
}
