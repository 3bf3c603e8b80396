/** Pages of the product's own web site. */
export const DOWNLOAD_APPS_URL = new URL('/download', import.meta.env.PERSONAL_APP_URL).href
export const CONTACT_URL = new URL('/contact', import.meta.env.PERSONAL_APP_URL).href
