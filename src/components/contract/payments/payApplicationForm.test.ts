import { expect, test } from 'vitest'
import type { ContractPayOrder } from '@/api/payOrder'
import { emptyForm, toApplication, toForm } from './payApplicationForm'

test.each([
  ['0123', '5', '123.50'],
  ['000', '05', '0.05'],
  ['7', '', '7.00'],
  ['1500.5', '00', '1500.50'],
  ['.5', '00', '0.50'],
  ['1500.', '50', '1500.50'],
  ['1500..5', '00', '1500.50'],
])('%s yuan and %s are sent as %s', (amountInteger, amountDecimal, amount) => {
  expect(toApplication({ ...emptyForm(), amountInteger, amountDecimal }, 1).payAmount).toBe(amount)
})

test.each([[46_320.5, '46320.50'], [9600, '9600.00']])('a refused order of %d is raised again with the same amount', (payAmount, amount) => {
  expect(toApplication(toForm({ payAmount } as ContractPayOrder), 1).payAmount).toBe(amount)
})
