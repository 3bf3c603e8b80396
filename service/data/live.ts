export interface LiveData {}
