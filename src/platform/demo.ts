/** Whether the build is the demo shop's. A tenant's names the operator's server. */
export const isDemo = !import.meta.env.VITE_ADDRESS
