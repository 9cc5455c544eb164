const numerals = '零壹贰叁肆伍陆柒捌玖'
const places = ['', '拾', '佰', '仟']
const groups = ['元', '万', '亿']

function writeYuan(yuan: number): string {
  const digits = [...String(yuan)].map(Number)
  const spelled = digits.map((digit, index) => {
    const power = digits.length - 1 - index
    return numerals.charAt(digit) + (digit ? places[power % 4] : '') + (power % 4 ? '' : groups[power / 4])
  })
  // A run of zeros is read as one, and not at all at the end of a group. A group of only zeros loses its name.
  return spelled.join('').replace('零零零零万', '零').replace(/零+/g, '零').replace(/零(?=[亿万元])/g, '')
}

/** An amount in the numerals of cheques and invoices, which can't be altered by adding a stroke. */
export function toCapitalAmount(fen: number): string {
  const [yuan, tenths, hundredths] = [Math.floor(fen / 100), Math.floor(fen / 10) % 10, fen % 10]
  const whole = yuan ? writeYuan(yuan) : ''
  if (!tenths && !hundredths) return `${whole || '零元'}整`
  const jiao = tenths ? `${numerals[tenths]}角` : whole && '零'
  return whole + jiao + (hundredths ? `${numerals[hundredths]}分` : '')
}
