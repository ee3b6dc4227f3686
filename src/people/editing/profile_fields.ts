import type { UserInfoModel } from '../../models/user_info_model'
import type { TextInputOptions } from './text_input_sheet_state'

interface Choice {
  value: string | number
  text: string
}

interface FieldLook {
  /** As the service names it, too. */
  name: keyof UserInfoModel
  label: string
  /** In place of a value that is missing. */
  hint?: string
  /** What stands for a missing value, and counts as one. */
  usual?: string
}

interface WrittenField extends FieldLook {
  /** What may be written. Its own hint is for the sheet alone. */
  text: Pick<TextInputOptions, 'maxLength' | 'allowEmpty'> & { hint?: string }
  choices?: undefined
}

interface PickedField extends FieldLook {
  /** The rows of a wheel, or another picker. */
  choices: readonly Choice[] | 'day' | 'region'
  /** The row where the wheel begins without a value. */
  start?: number
  text?: undefined
}

export type ProfileField = WrittenField | PickedField

const words = (...texts: string[]): Choice[] => texts.map(text => ({ value: text, text }))

export const nickField: ProfileField = {
  name: 'nick',
  label: '昵称',
  text: { maxLength: 15, allowEmpty: false, hint: '填写昵称，成为星澜直播最靓的仔' },
}

export const signatureField: ProfileField = {
  name: 'description',
  label: '签名',
  hint: '有趣的签名能让你有更多关注哦',
  text: { maxLength: 20, allowEmpty: true },
}

/** What users tell of themselves, in the order of the page. */
export const personalFields: readonly ProfileField[] = [
  {
    name: 'gender',
    label: '性别',
    usual: '女',
    choices: [
      { value: 0, text: '女' },
      { value: 1, text: '男' },
    ],
  },
  { name: 'birth', label: '生日', usual: '大家都很好奇哦', choices: 'day' },
  { name: 'location', label: '现居', hint: '点击选择现居地', choices: 'region' },
  {
    name: 'education',
    label: '学历',
    hint: '点击选择学历',
    choices: words('其他', '高中', '专科', '本科', '硕士', '博士及以上'),
  },
  {
    name: 'profession',
    label: '行业',
    hint: '点击选择行业',
    choices: words(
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
    ),
  },
  {
    name: 'height',
    label: '身高',
    hint: '点击填写您的身高',
    choices: Array.from({ length: 51 }, (_, row) => ({ value: 140 + row, text: `${140 + row}cm` })),
    start: 1,
  },
]

/** What the page shows of a field; empty for a missing value, and for one that cannot be chosen. */
export function textOfField({ name, choices, usual }: ProfileField, user: Partial<UserInfoModel>): string {
  const value = user[name]
  const text = Array.isArray(choices) ? choices.find(choice => choice.value === value)?.text : value
  return String(text || usual || '')
}

/** Whether the user may take back what they have told. */
export function canBeEmptied(name: string): boolean {
  return [signatureField, ...personalFields].some(field => field.name === name && field.text?.allowEmpty)
}

export const MOST_TAGS = 6
