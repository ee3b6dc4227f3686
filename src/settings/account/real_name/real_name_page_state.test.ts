import { expect, it } from 'vitest'
import { maskIdNumber } from './real_name_page_state'

it.each([
  ['110105199003072316', '1***************16'],
  ['1234', '1*34'],
  ['123', '123'],
  ['', ''],
])('shows of %j only %j', (idNumber, shown) => expect(maskIdNumber(idNumber)).toBe(shown))
