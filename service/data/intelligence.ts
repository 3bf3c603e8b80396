export interface IntelligenceData {}
