/** A label and at most one short detail, so that fields, tokens and the session cannot end up in a log. */
export function log(label: string, detail: string | number = '') {
  console.info(label, detail)
}

/** For a bug that was caught so that the app can go on. Browser tests fail on it. */
export function report(error: unknown) {
  console.error(error)
}
