/** How something that the operator reviews stands, as its tag colours it. */
export type Tone = 'waiting' | 'warning' | 'good' | 'bad' | 'over'
