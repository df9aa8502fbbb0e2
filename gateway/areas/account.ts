import { ok, type Area } from '../handlers'

export const account = {
  'app/user/about_us': (_fields, { shop: { mall } }) => {
    const { province, city, district, street } = mall.address
    return ok({
      aboutus: mall.about,
      aboutusImg: mall.aboutPicture,
      customerModel: {
        merchant_logo: mall.logo,
        isWx: 1,
        name: mall.name,
        company: mall.company,
        serviceType: mall.services.join(','),
        workMobile: mall.phone,
      },
      address: {
        sheng: province,
        shi: city,
        xian: district,
        address_xq: province + city + district + street,
        email: mall.email,
      },
    })
  },
} satisfies Area
