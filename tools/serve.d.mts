export function serve(port: number, folder?: string): Promise<string>
