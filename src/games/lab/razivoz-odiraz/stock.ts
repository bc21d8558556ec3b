/** What lies in the crate, from its bottom. */
export const CRATE = ['carrot', 'potato', 'pea', 'onion', 'carrot', 'potato', 'onion', 'carrot', 'pea'] as const;
