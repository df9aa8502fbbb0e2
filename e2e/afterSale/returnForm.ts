import { expect, type App } from '../harness'

/** Chooses the first courier, and types the waybill and the contact with blanks in them. */
export async function fillReturnForm(app: App, phone = '13800138000') {
  const sheet = app.top.getByRole('dialog', { name: '填写物流信息' })
  await expect(sheet.getByRole('definition').first()).not.toBeEmpty()
  await sheet.getByRole('button', { name: '请选择快递名称' }).tap()
  await app.button('确认').tap()
  await sheet.getByLabel('快递单号').fill('YX 2048')
  await sheet.getByLabel('联系人').fill(' 林 知行')
  await sheet.getByLabel('联系电话').fill(phone)
}
