export const SMALL_WINDOWS = ['recording-bar', 'live'] as const

/** Which of the small windows around a recording a path is for: what leads elsewhere there opens in another window. */
export const smallWindowOf = (pathname: string) => SMALL_WINDOWS.find((place) => place === pathname.split('/')[2])
