/** A text with every kind of block, for the kit page and the tests. */
export const SAMPLE = `# Launch plan for the spring release

We ship on **14 April**. Linh keeps the *checklist*, and ~~Marketing~~ Growth writes the notes. Read the [briefing](https://tavrin.example/briefing) first, then run \`npm start\`.

## What is left

- [x] Move recordings to the new player
- [ ] Translate the onboarding mails
  - Vietnamese first
  - then English
- [ ] Ask Minh for the final numbers

1. Freeze on Monday
2. Test with the five pilot teams, and write down everything that slows them down, however small it looks
   1. Hanoi
   2. Ho Chi Minh City
3. Release

### Decisions

> People don't read release notes. They look at what changed on the screen in front of them.

- One page for each team
- No new settings

| Owner | Task | Due |
| --- | --- | ---: |
| Linh | Pilot feedback | 2 April |
| Minh | Final numbers | 7 April |
| Dana | Release notes | 11 April |
| An | Support rota | 12 April |

\`\`\`ts
type Release = { version: string; at: Date }

/** The next one that isn't out yet. */
export const next = (releases: Release[]) => releases.find(({ at }) => at > new Date())
\`\`\`

---

Growth is $$g = \\frac{a_1 - a_0}{a_0}$$, summed over all teams:

$$
G = \\sum_{i=1}^{n} w_i g_i
$$

\`\`\`mermaid
graph LR
  Freeze --> Test --> Release
  Test --> Freeze
\`\`\`
`
