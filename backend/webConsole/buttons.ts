import type { Contract } from '../contracts/records.ts'
import { tellChanged } from '../contracts/rooms.ts'
import { Refusal } from '../core/answers.ts'
import type { Api } from '../core/api.ts'
import type { StandInButton } from '../core/standIns.ts'

/** A list is typed as lines whose cells are parted by "|". */
const toLines = (rows: unknown[][]) => rows.map(cells => cells.join(' | ')).join('\n')
const fromLines = (text: string) => text.split('\n').filter(line => line.trim()).map(line => line.split('|').map(cell => cell.trim()))

export function mustBe(isRight: unknown, refusal: string): asserts isRight {
  if (!isRight) throw new Refusal(refusal)
}

/** A button that changes the draft. The phones that show it load it again. */
export const editing = (api: Api, contract: Contract, button: StandInButton): StandInButton => ({
  ...button,
  press(values) {
    button.press(values)
    tellChanged(api, contract.id)
  },
})

export const listButton = (label: string, columns: string, rows: unknown[][], save: (rows: string[][]) => void): StandInButton =>
  ({ label, fields: { lines: { label: `每行一项：${columns}`, value: toLines(rows), isLong: true } }, press: ({ lines }) => save(fromLines(lines!)) })
