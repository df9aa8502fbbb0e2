// What every page that sells one product does. Each function takes its page first and names what it needs of it;
// one that posts takes the page's `fastTap` itself, so its caller must not.
export * from './sharing'
