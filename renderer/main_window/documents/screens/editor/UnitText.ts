import type { DocUnit } from './docNodes.ts'

/** What a unit says. Most units of a long document are never compared by it, so it is written when it is asked for. */
export class UnitText {
  readonly unit: DocUnit
  private written: string | undefined
  private readonly write: () => string

  constructor(unit: DocUnit, write: () => string) {
    this.unit = unit
    this.write = write
  }

  get markdown(): string {
    this.written ??= this.write()
    return this.written
  }

  equals(other: UnitText): boolean {
    return this === other || this.markdown === other.markdown
  }
}
