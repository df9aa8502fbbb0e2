export const returnGoods = {
  only: 'Refund only',
  Return_refund: 'Return and refund',
  exchange: 'Exchange',
  Tips: [
    'The goods have not arrived, or a refund was agreed with customer service',
    'The goods have arrived and are to be returned',
    'The goods were received and are to be replaced',
  ],
} as const

export const refund = {
  title: 'After-sale application',
  amount: 'Refund amount',
  most: 'At most',
  r_status: ['Refund note', 'Reason', 'Refund', 'After-sale', 'Refund details', 'After-sale details'],
  input_placeholder: 'At most 200 characters',
  upload: 'Proof',
  Upload3: '3 pictures',
  Submit: 'Submit',
  Trade_name: 'Product',
  order_number: 'Order number',
  apply: 'Applied at',
  amount_type: 'Kind',
  explain: 'Refund note',
  Tips: [
    ' application submitted',
    'Please wait for the review',
    'Submitted',
    'The network is busy',
    'Please give a reason',
    'Please add a picture',
    'The text is at its limit',
  ],
} as const

export const evaluate = {
  evaluate: {
    whole: 'All',
    Favorable_comments: 'Good',
    Medium_evaluation: 'Medium',
    negative_comment: 'Bad',
    yes_img: 'With pictures',
  },
  evaluating: {
    title: 'Write a review',
    Additional: 'Add to your review',
    shop_pf: 'Rating',
    guige: 'Variant',
    evaluate_placeholder: 'What do you think of this product?',
    add_img: 'Add pictures',
    upload_img: 'Upload',
    anonymous: 'Post anonymously',
    Submit: 'Submit',
  },
} as const
