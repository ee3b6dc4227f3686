import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { PageContext } from '../../platform/pages/page_state'
import { DateChoice, type DatePart, type DateRange } from './date_choice'
import { PickerSheet, showPicker } from './picker_sheet'
import { Wheel } from './wheel'

interface DatePickerOptions extends DateRange {
  title: string
  /** Where the wheels begin. */
  start: Date
  /** Ends with the month: the day given back is then within the range, but any. */
  monthsOnly?: boolean
}

const PARTS: { part: DatePart; name: string; unit: string }[] = [
  { part: 'year', name: '年份', unit: '年' },
  { part: 'month', name: '月份', unit: '月' },
  { part: 'day', name: '日期', unit: '日' },
]

/** Lets the user choose a day or a month. Nothing comes back when they choose none. */
export function pickDate(context: PageContext, options: DatePickerOptions): Promise<Date | undefined> {
  return showPicker<Date>(context, onDone => <DatePicker {...options} onDone={onDone} />)
}

const DatePicker = observer(function DatePicker(props: DatePickerOptions & { onDone: (date: Date) => void }) {
  const { title, start, monthsOnly, onDone } = props
  const [choice] = useState(() => new DateChoice(props, start))
  return (
    <PickerSheet title={title} onDone={() => onDone(choice.date)}>
      {PARTS.slice(0, monthsOnly ? 2 : 3).map(({ part, name, unit }) => {
        const choices = choice.choices[part]
        return (
          <Wheel
            key={part}
            label={name}
            rows={choices.map(value => `${value}${unit}`)}
            index={choices.indexOf(choice[part])}
            onChanged={row => choice.choose(part, choices[row] as number)}
          />
        )
      })}
    </PickerSheet>
  )
})
