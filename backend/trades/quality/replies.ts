import { envelope } from '../../answers'

/** Reply of a quality service that contains only a message. */
export const messageReply = (message: string, code = 200) => envelope({ code, message, result: null })
export const refusal = (message: string) => messageReply(message, 400)
