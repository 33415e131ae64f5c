import type { IncomingMessage, ServerResponse } from 'node:http'

export function answerFile(folder: string, request: IncomingMessage, response: ServerResponse): void
export function serve(port: number, folder?: string): Promise<string>
