import { memo } from 'react'
import { MarkdownPiece, type MarkdownPieceProps } from './MarkdownPiece.tsx'

type PieceGroupProps = Omit<MarkdownPieceProps, 'text'> & { pieces: string[] }

/** Neighbouring pieces of a text, so that a step of a long growing one looks at groups instead of every piece. */
export const PieceGroup = memo(
  function PieceGroup({ pieces, isArriving, ...others }: PieceGroupProps) {
    return pieces.map((text, index) => (
      // oxlint-disable-next-line react/no-array-index-key -- pieces are only ever added at the end
      <MarkdownPiece key={index} text={text} isArriving={isArriving && index === pieces.length - 1} {...others} />
    ))
  },
  ({ pieces: before, ...others }, { pieces, ...next }) =>
    before.length === pieces.length &&
    before.every((text, index) => text === pieces[index]) &&
    Object.entries(next).every(([name, value]) => Object.is(value, others[name as keyof typeof others])),
)

const GROUP_SIZE = 16

export const inGroups = (pieces: string[]): string[][] =>
  Array.from({ length: Math.ceil(pieces.length / GROUP_SIZE) }, (_, index) =>
    pieces.slice(index * GROUP_SIZE, (index + 1) * GROUP_SIZE),
  )
