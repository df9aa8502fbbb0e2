export const expressage = {
  logistics_tips: 'No tracking news yet',
  loading_fail: 'Could not load the data!',
  copy_success: 'Copied',
} as const

export const message = {
  share: 'In all ',
  Messages: ' messages',
  Yes: 'with ',
  Unread: ' unread',
  One_read: 'Mark all read',
  edit: 'Edit',
  complete: 'Done',
  System_message: 'System message',
  View_details: 'View details',
  no_message: 'You have no messages yet',
  deletes: 'Delete',
  noLogin: 'Please sign in first',
  timeout: 'Your sign-in has expired, please sign in again!',
  failGet: 'Could not load, please try again',
  wantDel: 'Please select the messages to delete!',
  delSuc1: 'Deleted',
  delSuc2: 'messages',
} as const

export const expressageb = {
  logistics: 'Tracking number',
  logistics1: 'Replacement parcel',
} as const
