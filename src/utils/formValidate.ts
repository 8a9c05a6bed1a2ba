const forbidden = {
  /** Document numbers: letters, digits, "-", "_", "/" and ".". */
  productionNoChar: /[^\w\-/.]/,
  /** Remarks: all but "<", ">", "\" and control characters; lines may break. */
  qualityNameChar: /[<>\\]|(?![\n\r\t])\p{Cc}/u,
}

/** Whether a text holds a character that the rule forbids. */
export const isForbidden = (name: keyof typeof forbidden, value: unknown) => forbidden[name].test(String(value ?? ''))

/** A validator for the rule list of a form: calls back with an error when the value holds such a character. */
export const formValidate =
  (name: keyof typeof forbidden) =>
  (_rule: unknown, value: unknown, callback: (error?: Error) => void): void =>
    isForbidden(name, value) ? callback(new Error('不能输入特殊字符！')) : callback()
