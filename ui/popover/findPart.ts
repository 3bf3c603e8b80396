import { isValidElement, type ComponentType, type ReactElement, type ReactNode } from 'react'

/** The first of the children that is such a component, so that what surrounds it can adapt to it. */
export function findPart<Props>(children: ReactNode, type: ComponentType<Props>): ReactElement<Props> | undefined {
  return [children].flat(Infinity).find((child) => isPart(child, type)) as ReactElement<Props> | undefined
}

export const isPart = (child: unknown, type: unknown) => isValidElement(child) && child.type === type
