export { LibrarySidebarTree } from './LibrarySidebarTree.tsx'
