/** What was said, one turn a line: who, then the words. */

export const kickoff = [
  'linh: Thanks for making the time, everyone. I want us to leave with one sentence for what the first release does.',
  'marcus: From our side that sentence has to be short. We have five weeks, and one of them has two public holidays.',
  'linh: Then: patients book, move and cancel their own appointments. Nothing else.',
  'aisha: No reminders?',
  'linh: Reminders two weeks later. The clinics asked for them, but they can still send their own until then.',
  'priya: One thing worries me. The sign-in link expires after ten minutes, and some mail servers take longer than that.',
  'marcus: That is a real one. Can you take it, Priya?',
  'priya: Yes. I would make the link good for an hour and for one use.',
  'aisha: I tested the booking page with three people last week. Two of them looked for the clinic’s phone number first.',
  'linh: Good. Let’s put it at the top and not hide it behind a menu.',
  'marcus: And one sign-in for all clinics? That decides how we store patients.',
  'linh: One sign-in. A third of the patients in Saigon go to more than one clinic.',
  'aisha: Then the list of appointments needs the clinic’s name on every row. I’ll change the draft.',
  'linh: For the pilot I have An Bình. I’d like a second clinic outside Vietnam, perhaps Praxis Nord.',
  'marcus: Fine by me, as long as their calendar is connected by then. Bảo is still chasing the daylight saving fault.',
  'linh: I’ll ask them this week. That’s all from me. Anything else? No? Then thank you.',
]

export const standup = [
  'marcus: Let’s go round quickly. Bảo?',
  'bao: Still on moved instances. I can reproduce it now: it only happens when the series began before the change of clocks.',
  'nam: I have a clinic’s calendar with exactly that. I’ll send it to you.',
  'tomas: Offline list starts today. I need to know how many days we keep on the phone.',
  'marcus: Take seven and ask Linh.',
  'priya: Sign-in link is in review. One hour, one use.',
  'marcus: Good. Same time tomorrow.',
]

/**
 * `Cô Thu` stands here by name, not by id. Where `everyone` has no such id, `transcribe` uses the
 * text itself as both speaker id and name. It has to be spelled alike in each of her lines, or she
 * would become two speakers, and it matches the name of the participant without a user in
 * `createRecordings`.
 */
export const trainingCall = [
  'han: Dạ em chào cô Thu, hôm nay mình đi qua phần đặt lịch cho bệnh nhân mới nhé.',
  'Cô Thu: Chào em. Cô chỉ sợ mình bấm nhầm rồi mất lịch của khách.',
  'han: Cô yên tâm, lịch nào xóa rồi cũng khôi phục được trong ba mươi ngày.',
  'Cô Thu: Vậy thì tốt. Khách gọi điện đổi giờ thì cô làm ở đâu?',
  'han: Cô kéo ô lịch sang giờ mới là xong, khách sẽ nhận tin nhắn.',
  'Cô Thu: Dễ hơn sổ tay của cô nhiều.',
]
