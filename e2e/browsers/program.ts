import { type ChildProcess, type SpawnOptions, spawn } from 'node:child_process'
import { once } from 'node:events'

/** Starts a program that ends with this one at the latest. */
export function startProgram(name: string, args: string[], options: SpawnOptions): ChildProcess {
  const program = spawn(name, args, options)
  process.once('exit', () => program.kill())
  return program
}

export async function endProgram(program: ChildProcess): Promise<void> {
  const ended = once(program, 'exit')
  program.kill()
  await ended
}
