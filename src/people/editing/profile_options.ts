export const educations = ['其他', '高中', '专科', '本科', '硕士', '博士及以上']

export const professions = [
  '影视/娱乐',
  '文化/艺术',
  '金融/投资',
  'IT/互联网',
  '医药/健康',
  '健身/美容',
  '媒体/公关',
  '商业/零售',
  '工业/制造业',
  '教育/科研',
  '自由职业者',
  '模特',
  '学生',
]

/** The place of each is its value in a profile. */
export const genders = ['女', '男']

/** Centimetres. */
export const heights = Array.from({ length: 51 }, (_, place) => 140 + place)

export const MOST_TAGS = 6
