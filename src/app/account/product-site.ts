/** Set by the build: the product's web address in the form in which people read it. */
declare const __PRODUCT_SITE__: string;

export const productSite = __PRODUCT_SITE__;
