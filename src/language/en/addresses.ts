export const addAddress = {
  consignee: 'Consignee',
  consignee_placeholder: "Enter the consignee's name",
  contactinfo: 'Phone',
  contactinfo_placeholder: 'Enter a phone number',
  region: 'Region',
  region_placeholder: 'Choose a region',
  addressinfo: 'Street address',
  addressinfo_placeholder: 'Enter the street address',
  saveBtn: 'Save',
  complete_info: 'Please fill in everything!',
  Receiving_verification: "The consignee's name contains special characters!",
  add_success: 'Added!',
  modify_success: 'Saved!',
} as const

export const chooseAddress = {
  claim: 'Pickup',
  courier: 'Courier',
  selectStore: 'Choose a store',
  addAddress: 'Add an address',
} as const
