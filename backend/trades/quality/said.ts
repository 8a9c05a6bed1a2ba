import { envelope } from '../../answers'

/** What a quality service says when there is nothing to give. */
export const said = (message: string, code = 200) => envelope({ code, message, result: null })
export const no = (message: string) => said(message, 400)
