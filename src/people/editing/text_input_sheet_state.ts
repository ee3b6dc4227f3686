import { observable } from 'mobx'
import { charactersOf } from '../../base/utils/common_util'
import { type PageContext, PageState } from '../../platform/pages/page_state'
import { showToast } from '../../ui/dialogs/toast'

export interface TextInputOptions {
  hint: string
  maxLength: number
  initialText: string
  allowEmpty: boolean
  /** Gets the text as it was written, blanks and all. */
  onConfirm: (text: string) => void
}

export class TextInputSheetState extends PageState {
  @observable accessor text: string

  constructor(
    parent: PageState | PageContext,
    readonly options: TextInputOptions,
  ) {
    super(parent)
    this.text = options.initialText
  }

  protected override start(): void {
    this.stayWhile(() => this.text !== this.options.initialText)
  }

  get length(): number {
    return charactersOf(this.text).length
  }

  readonly confirmInput = (): void => {
    const { text, options, context } = this
    if (!context.mounted) return
    if (!text && !options.allowEmpty) showToast('输入不能为空，请重新编辑~', context)
    else if (text && !text.replaceAll(' ', '')) showToast('输入不能全部为空格，请重新编辑~', context)
    else {
      options.onConfirm(text)
      context.route.close()
    }
  }
}
