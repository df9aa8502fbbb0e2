/*
 * Manages the bank cards of users and stores. Both kinds of holder go through the same functions;
 * the handlers differ in whom they pass as owner. Within one owner, card numbers are unique and at
 * most one card is the default, which save and unbind maintain on the shared shop.bankCards list.
 */
import type { Shop, Store, User } from '../records'
import type { BankCard } from '../records/banking'
import { byId, nextId, ok, refuse, signedIn, type Area, type Wire } from '../handlers'
import { cardsOf, cardView, maskedNumber } from '../rules/banking'
import { ownerOf } from '../rules/ledgers'
import { storeOfUser } from '../rules/merchants'

type CardFields = Wire<'app/MchBank/editBank'>

/**
 * The sixth digit picks the bank by its remainder: a number starting 622848 has 8 there, 8 % 3 is
 * 2, and the third name is used. Changing the length of this list changes the bank of existing
 * numbers.
 */
const BANKS = ['钱塘银行', '闽北农商银行', '太湖银行']

/** Every number that begins with 62 has an issuer here. */
const issuerOf = (number: string) =>
  (/^62\d{4,19}$/.test(number) && BANKS[Number(number[5]) % BANKS.length]) || refuse('银行卡号不正确')

const ownCard = (shop: Shop, holder: User | Store, id?: string) =>
  byId(cardsOf(shop, holder), id) ?? refuse('银行卡不存在')

/** The lists send whole numbers, and leave it to the app to show the end alone. */
const listOf = (shop: Shop, holder: User | Store) =>
  cardsOf(shop, holder).map((card) => ({ ...cardView(card), Bank_card_number: card.number }))

/**
 * Adds a card, or changes the one given as edited. All refusals come before the first change, so a
 * rejected form leaves the cards and their default flags alone.
 */
function save(shop: Shop, owner: User | Store, fields: CardFields, edited?: BankCard) {
  const { Cardholder: holder, Bank_name: bank, branch, Bank_card_number: typed = '', is_default } = fields
  if (!holder || !bank || !branch) refuse('请填写完整信息')
  // The edit form may send back the masked number it was shown. That means the number is
  // unchanged, so the stored one is kept; the mask itself would fail the checks below.
  const number = edited && typed === maskedNumber(edited.number) ? edited.number : typed
  // issuerOf accepts numbers from six digits up, so the minimum of 16 has to be enforced
  // separately.
  if (number.length < 16) refuse('银行卡号不正确')
  issuerOf(number)
  // The edited card is left out, or keeping its own number would count as a duplicate.
  const others = cardsOf(shop, owner).filter((card) => card !== edited)
  if (others.some((card) => card.number === number)) refuse('该银行卡已绑定')

  // Three cases: without the field the card is not the default, "1" makes it so, and another value
  // such as "0" does so just when no other card holds the flag.
  const isDefault = is_default !== undefined && (is_default === '1' || !others.some((card) => card.isDefault))
  if (isDefault) for (const card of others) card.isDefault = false
  const card = { holder, bank, branch, number, isDefault }
  // Assigning into the edited record keeps its id and owner, which the form values do not contain.
  if (edited) Object.assign(edited, card)
  else shop.bankCards.push({ id: nextId(shop.bankCards), ...ownerOf(owner), ...card })
  return ok(undefined, edited ? '修改成功' : '添加成功')
}

function unbind(shop: Shop, holder: User | Store, id?: string) {
  const card = ownCard(shop, holder, id)
  shop.bankCards.splice(shop.bankCards.indexOf(card), 1)
  // Looked up after the removal, so the first remaining card inherits the default; with none left
  // there is nothing to pass on.
  const [next] = cardsOf(shop, holder)
  if (next && card.isDefault) next.isDefault = true
  return ok(undefined, '解绑成功')
}

export const bankCards = {
  'app/user/bank_list': (_fields, context) => ok(listOf(context.shop, signedIn(context))),
  'app/user/add_bank': (fields, context) => save(context.shop, signedIn(context), fields),
  'app/user/del_bank': ({ id }, context) => unbind(context.shop, signedIn(context), id),

  'app/user/Verification': ({ Bank_card_number = '' }) => ok({ Bank_name: issuerOf(Bank_card_number) }),

  'app/MchBank/bankList': (_fields, context) => ok({ list: listOf(context.shop, storeOfUser(context)) }),
  'app/MchBank/addBank': (fields, context) => save(context.shop, storeOfUser(context), fields),
  'app/MchBank/delBank': ({ id }, context) => unbind(context.shop, storeOfUser(context), id),

  'app/MchBank/bankPage': ({ id }, context) => {
    // The same card under lower-case keys, wrapped in a list of one. Its number comes from
    // cardView, whereas the lists replace that with the stored number.
    const card = cardView(ownCard(context.shop, storeOfUser(context), id))
    const {
      Cardholder: cardholder,
      Bank_name: bank_name,
      Bank_card_number: bank_card_number,
      branch,
      is_default,
    } = card
    return ok({ bank: [{ cardholder, bank_name, bank_card_number, branch, is_default }] })
  },

  'app/MchBank/editBank': (fields, context) => {
    const store = storeOfUser(context)
    // The card is looked up among this store's cards before saving, so one of another holder is
    // refused.
    return save(context.shop, store, fields, ownCard(context.shop, store, fields.id))
  },
} satisfies Area
