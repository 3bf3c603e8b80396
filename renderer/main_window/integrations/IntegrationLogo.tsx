/** A provider's mark beside its name. */
export function IntegrationLogo({ src, size = 16 }: { src: string; size?: number }) {
  return <img src={src} alt="" aria-hidden width={size} height={size} />
}
