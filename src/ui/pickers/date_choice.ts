/*
 * Holds a date as three observable numbers and pulls them back into a range after every change.
 * `choices` derives the values open to each part from the parts before it, and both the wheels and
 * the clamping read it, so what is offered and what is accepted agree. The range must not end
 * before it begins, or the lists would be empty.
 */
import { computed, observable } from 'mobx'

export interface DateRange {
  from: Date
  to: Date
}

const PARTS = ['year', 'month', 'day'] as const
export type DatePart = (typeof PARTS)[number]

/** A day that is chosen part by part, and never leaves its range. Months count from 1. */
export class DateChoice {
  @observable accessor year: number
  @observable accessor month: number
  @observable accessor day: number

  constructor(
    readonly range: DateRange,
    start: Date,
  ) {
    const { year, month, day } = partsOf(start)
    this.year = year
    this.month = month
    this.day = day
    this.#keepInRange()
  }

  get date(): Date {
    return new Date(this.year, this.month - 1, this.day)
  }

  /** What can be chosen for each part, given those before it. */
  @computed get choices(): Record<DatePart, number[]> {
    const [first, last] = [partsOf(this.range.from), partsOf(this.range.to)]
    const isFirstYear = this.year === first.year
    const isLastYear = this.year === last.year
    const isFirstMonth = isFirstYear && this.month === first.month
    const isLastMonth = isLastYear && this.month === last.month
    // Day 0 of a month is the last day of the one before, and the 1-based month already names the
    // next one to `Date`: 1996 and 2 give 29.
    const daysInMonth = new Date(this.year, this.month, 0).getDate()
    return {
      year: numbers(first.year, last.year),
      month: numbers(isFirstYear ? first.month : 1, isLastYear ? last.month : 12),
      day: numbers(isFirstMonth ? first.day : 1, isLastMonth ? last.day : daysInMonth),
    }
  }

  choose(part: DatePart, value: number): void {
    this[part] = value
    this.#keepInRange()
  }

  #keepInRange(): void {
    // Year goes first because it bounds the month, and both bound the day, so `choices` is read
    // afresh for each part. With a range ending on 2026-05-20, moving 1996-12-24 to 2026 turns
    // month 12 into 5, then day 24 into 20.
    for (const part of PARTS) {
      const choices = this.choices[part]
      this[part] = Math.max(choices[0] as number, Math.min(this[part], choices.at(-1) as number))
    }
  }
}

function partsOf(date: Date): Record<DatePart, number> {
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() }
}

function numbers(first: number, last: number): number[] {
  return Array.from({ length: last - first + 1 }, (_, place) => first + place)
}
