export interface IntegrationsData {}
