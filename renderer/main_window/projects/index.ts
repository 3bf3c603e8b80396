export { useProjectsQuery } from './queries.ts'
