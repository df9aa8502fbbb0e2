/*
 * Handles community meetings from listing to registration, fee, cancellation and the
 * questionnaires that go with them. A registration starts in toPay; a free meeting moves it on to
 * inAudit at once, while a paid one waits until the payment registered through definePayable
 * settles. Cancelling leads to cancelled, or to toRefund when a fee was paid. Meetings,
 * registrations and questionnaires live in shop.community, and the handlers change them in place.
 */
import type { ActivityRecord } from '@/api/meetings'
import type { Shop } from '../records'
import { REGISTRATION, type Meeting, type Registration } from '../records/community/meetings'
import {
  byId,
  entriesIn,
  listFrom,
  money,
  nextId,
  ok,
  pageOf,
  refuse,
  signedIn,
  type Area,
  type Context,
} from '../handlers'
import { filled, inUtc } from '../rules/community'
import { findFavourite } from '../rules/favourites'
import { definePayable } from '../rules/payments'
import { feeNumber, findMeeting, isLive, latestRegistration, participants, passOn } from '../rules/registrations'

const MOST_PICTURES = 3

/**
 * The row shared by the lists and the detail page. Registration closes when the meeting ends, so
 * endTime and endRegistTime are the same.
 */
function activityRow(shop: Shop, meeting: Meeting): ActivityRecord {
  // The first 19 characters of an ISO time run up to the seconds; the T between date and time then
  // becomes a space.
  const time = (local: string) => inUtc(local).slice(0, 19).replace('T', ' ')
  const { id, name, poster, type, address } = meeting
  return {
    id,
    name,
    poster,
    type,
    address,
    startTime: time(meeting.startsAt),
    endTime: time(meeting.endsAt),
    endRegistTime: time(meeting.endsAt),
    registState: meeting.state,
    isPay: meeting.fee ? 1 : 0,
    price: money(meeting.fee),
    linkman: '苏晚晴',
    mobile: shop.mall.phone,
    numLimit: meeting.seats,
    registedNum: participants(shop, meeting),
  }
}

/**
 * A missing registration and one of another user get the same refusal. For a missing one the
 * optional chain gives undefined, which equals no user id.
 */
function ownRegistration(id: string | undefined, context: Context) {
  const user = signedIn(context)
  const registration = byId(context.shop.community.registrations, id)
  return registration?.userId === user.id ? registration : refuse('报名记录不存在')
}

const findProject = (shop: Shop, id: string | undefined) =>
  byId(shop.community.questionnaires, id) ?? refuse('考评项目不存在')

// Lets the shared payment calls collect a meeting fee. Returning undefined means that the number
// belongs to no registration. The amount due is read from the meeting at that moment, not from the
// registration.
definePayable((sNo, { shop }) => {
  const registration = shop.community.registrations.find((each) => feeNumber(each) === sNo)
  if (!registration) return undefined
  // Stops a second payment, since settling moves the registration out of toPay.
  if (registration.state !== REGISTRATION.toPay) refuse('该报名无需付款')
  return {
    sNo,
    userId: registration.userId,
    due: findMeeting(shop, registration.meetingId).fee,
    settle: () => passOn(shop, registration, REGISTRATION.inAudit),
  }
})

export const meetings = {
  'app.regist.activity.getActivityPage': ({ pageNum, pageSize }, { shop, user }) => {
    // Paging comes first, so the visitor's registration is looked up just for the meetings on this
    // page. The total still counts them all.
    const list = pageOf(shop.community.meetings, pageNum, pageSize).map((meeting) => {
      const own = latestRegistration(shop, user, meeting)
      return { ...activityRow(shop, meeting), registed: !!own && isLive(own) }
    })
    return ok({ list, totalCount: shop.community.meetings.length })
  },

  'app.regist.activity.myActivityPage': ({ isEnd, pageNum, pageSize }, context) => {
    const { shop } = context
    const user = signedIn(context)
    // Here the filter must run before paging, because both the page and totalCount concern the
    // user's own meetings.
    const rows = shop.community.meetings.flatMap((meeting) => {
      const own = latestRegistration(shop, user, meeting)
      // Both sides are booleans: isEnd 1 keeps ended meetings, state 2, and any other value keeps
      // those that haven't ended.
      return own && (meeting.state === 2) === (isEnd === '1')
        ? { ...activityRow(shop, meeting), isChecked: own.state }
        : []
    })
    return ok({ list: pageOf(rows, pageNum, pageSize), totalCount: rows.length })
  },

  'app.regist.activity.activityDetail': ({ activityId }, { shop, user }) => {
    const meeting = findMeeting(shop, activityId)
    const collected = !!findFavourite(shop, user, 'meeting', meeting.id)
    return ok({ ...activityRow(shop, meeting), detail: meeting.description, collected })
  },

  'app.regist.activity.myActivityRegist': ({ activityId }, context) => {
    const meeting = findMeeting(context.shop, activityId)
    const own = latestRegistration(context.shop, signedIn(context), meeting)
    // Not being registered is a normal answer, so it gives an empty object, not a refusal.
    if (!own) return ok({})
    const { id, name, mobile, company } = own
    // orderRealNo stays empty for a free meeting, as there is no fee to pay under that number.
    return ok({
      activityPersionModel: {
        id,
        name,
        mobile,
        company,
        isChecked: own.state,
        failReason: own.reason,
        orderRealNo: meeting.fee ? feeNumber(own) : '',
        price: money(meeting.fee),
      },
      enclosureList: own.pictures.map((url, at) => ({ id: at + 1, url })),
    })
  },

  'app.regist.activity.registActivity': ({ activityId, name, mobile, company, enclosures = '' }, context) => {
    const { shop } = context
    const user = signedIn(context)
    const meeting = findMeeting(shop, activityId)
    // The latest registration alone decides: once it is no longer live, the user may register
    // again, which adds a new record beside the old one.
    const earlier = latestRegistration(shop, user, meeting)
    const pictures = entriesIn(enclosures)
    if (meeting.state === 2) refuse('活动已结束')
    if (earlier && isLive(earlier)) refuse('您已报名该活动，请勿重复报名')
    // Zero seats means no limit. With 30 seats and 30 participants the next one is refused.
    if (meeting.seats && participants(shop, meeting) >= meeting.seats) refuse('报名人数已满')
    if (pictures.length > MOST_PICTURES) refuse('最多上传3张图片')

    const id = nextId(shop.community.registrations)
    // The record is complete before it is pushed, so an error while it is being built leaves
    // nothing behind.
    const registration: Registration = {
      id,
      meetingId: meeting.id,
      userId: user.id,
      pictures,
      name: filled(name),
      mobile: filled(mobile),
      company: filled(company),
      state: REGISTRATION.toPay,
    }
    shop.community.registrations.push(registration)
    // Without a fee nothing would ever settle the registration, so it is moved past toPay here.
    if (!meeting.fee) passOn(shop, registration, REGISTRATION.inAudit)
    return ok({ id })
  },

  'app.regist.activity.preparePay': ({ registId }, context) => {
    const registration = ownRegistration(registId, context)
    if (registration.state !== REGISTRATION.toPay) refuse('该报名无需付款')
    const { fee } = findMeeting(context.shop, registration.meetingId)
    return ok({ orderRealNo: feeNumber(registration), total: money(fee) })
  },

  'app.regist.activity.cancleRegist': ({ registId }, context) => {
    const registration = ownRegistration(registId, context)
    const { toPay, inAudit, toRefund, cancelled } = REGISTRATION
    // Just these two states can be cancelled; after that the registration is already refunded,
    // cancelled or decided on.
    if (registration.state !== toPay && registration.state !== inAudit) refuse('当前状态不能取消')
    // Being in audit proves payment only if the meeting has a fee, because free registrations get
    // there too. A fee of 0 makes this falsy, and the registration is cancelled directly.
    const paid = registration.state === inAudit && findMeeting(context.shop, registration.meetingId).fee
    if (paid) passOn(context.shop, registration, toRefund)
    else registration.state = cancelled
    return ok()
  },

  'app.regist.activityproject.list': ({ activityId }, { shop, user }) => {
    // A missing activityId becomes NaN, which equals nothing, so the list is empty.
    const projects = shop.community.questionnaires.filter(({ meetingId }) => meetingId === Number(activityId))
    const list = projects.map(({ id, name, open, answers }) => ({
      id,
      projectName: name,
      canRecord: open,
      hasRecord: !!user && user.id in answers,
    }))
    return ok({ list })
  },

  'app.regist.activityitem.list': ({ projectId }, context) => {
    const { questions, answers } = findProject(context.shop, projectId)
    // Answers are stored by question position, not by id. Reordering the questions of an answered
    // questionnaire would attach results to the wrong ones.
    const given = answers[signedIn(context).id]
    return ok({
      list: questions.map(({ id, text, options }, at) => ({
        id,
        itemName: text,
        options,
        result: given?.[at] ?? null,
      })),
    })
  },

  'app.regist.activityrecord.add': ({ projectId, resultVoList }, context) => {
    const user = signedIn(context)
    const project = findProject(context.shop, projectId)
    if (!project.open) refuse('该项目未开放')
    // One submission per user; it can't be changed through this call.
    if (user.id in project.answers) refuse('您已提交过该问卷')
    const sent = listFrom<{ id?: number; result?: string }>(resultVoList)
    // Walks the questions, not the sent items, so the stored order matches the one
    // activityitem.list reads, and items with unknown ids are ignored. If one question is refused,
    // the assignment never happens and no partial answers are kept.
    project.answers[user.id] = project.questions.map(({ id, options }) => {
      const result = sent.find((item) => item.id === id)?.result
      // Options may be separated by ASCII or full-width commas: "A,B，C" gives three. The result
      // must equal one of them exactly, so a missing or invented answer is refused.
      return options.split(/[,，]/).find((option) => option === result) ?? refuse('有未作答的题目')
    })
    return ok()
  },

  'regist.activityproject.getdetails': ({ id }, { shop }) => {
    const { name, material } = findProject(shop, id)
    return ok({ title: `${name}工作总结`, info: material, projectName: name })
  },
} satisfies Area
