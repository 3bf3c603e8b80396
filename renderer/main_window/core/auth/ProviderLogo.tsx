/*
 * Draws a sign-in provider's mark as an inline SVG, looked up by the provider's name in a fixed
 * table of shapes. The shapes are drawn for one 24 by 24 grid, which the surrounding svg element
 * sets.
 */
import type { SVGProps } from 'react'
import type { SignInProvider } from '~/bridge/index.ts'

const LOGOS = {
  google: (
    <g fill="none" strokeWidth="4">
      <path stroke="#ea4335" d="M17.66 6.34A8 8 0 0 0 5.07 8" />
      <path stroke="#fbbc05" d="M5.07 8a8 8 0 0 0 0 8" />
      <path stroke="#34a853" d="M5.07 16a8 8 0 0 0 12.07 2.13" />
      <path stroke="#4285f4" d="M17.14 18.13A8 8 0 0 0 20 12h-8" />
    </g>
  ),
  microsoft: (
    <>
      <path fill="#f25022" d="M3 3h8.5v8.5H3z" />
      <path fill="#7fba00" d="M12.5 3H21v8.5h-8.5z" />
      <path fill="#00a4ef" d="M3 12.5h8.5V21H3z" />
      <path fill="#ffb900" d="M12.5 12.5H21V21h-8.5z" />
    </>
  ),
  // In the colour of the text, so that it shows on light and dark alike.
  apple: (
    <path
      fill="currentColor"
      d="M12 8c-1.4 0-2.2-1-4-1-2.4 0-4 2.2-4 5.2C4 16 6.4 21 8.8 21c1.2 0 1.8-.7 3.2-.7s2 .7 3.2.7c1.8 0 3.6-2.8 4.4-5.1A4.1 4.1 0 0 1 19 8.3 4.3 4.3 0 0 0 16 7c-1.8 0-2.6 1-4 1Zm.2-1.8a4 4 0 0 1 3.4-4 4 4 0 0 1-3.4 4Z"
    />
  ),
}

/**
 * Signing in by password has no entry in `LOGOS`, so the type keeps it away from the lookup.
 */
export type BrandedProvider = Exclude<SignInProvider, 'password'>

/**
 * The caller's props are spread last and so win over the size of 20 and `aria-hidden`.
 */
export function ProviderLogo({ provider, ...others }: SVGProps<SVGSVGElement> & { provider: BrandedProvider }) {
  return (
    <svg viewBox="0 0 24 24" width={20} height={20} aria-hidden {...others}>
      {LOGOS[provider]}
    </svg>
  )
}
