/** The one company of the made-up marketplace. Its people do the work. */
export const provider = { id: 2114, name: "Dhaka Home Partners", mobile: "+8801755000111", address: "Mohakhali, Dhaka" };
