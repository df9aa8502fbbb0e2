/** An amount while it is typed: without a sign, and rounded as soon as it has a third decimal. */
export function typedAmount(text: string): string {
  const unsigned = text.replace(/^-/, '')
  // Shifting the point in the text keeps 1.005 from falling to 1.00.
  return /\.\d{3}/.test(unsigned) ? (Math.round(Number(`${unsigned}e2`)) / 100).toFixed(2) : unsigned
}
