/*
 * Holds the sentences for meetings in two languages, and cuts the English ones into short
 * transcript pieces. createMeetings picks single lines from TALK, while talkFor strings them into
 * turns. Its people list needs at least two entries, because the change of speaker divides by one
 * less than its length.
 */
import { numberFor } from './choose.ts'

/** What is said in meetings, whatever they are about. */
export const TALK = {
  en: `Let’s begin with what is still open from last week.
The reminders went out on time, apart from the two clinics that changed their hours.
I’d rather wait for the numbers before we promise anything.
Can you share the list after the call?
The reception asks for a bigger button, and they are right.
We tried it with three people and nobody found the setting.
That is done, it only needs a review.
Who talks to the clinic about the new prices?
I can take that, but not before Thursday.
Then we move it to next month and say so today.
The import stopped at a name with two spaces in it.
Good, let’s write that down and go on.`.split('\n'),
  vi: `Mình bắt đầu từ những việc còn lại của tuần trước nhé.
Tin nhắn nhắc lịch đã gửi đúng giờ, chỉ còn hai phòng khám vừa đổi giờ làm.
Em nghĩ mình nên chờ số liệu rồi mới hứa với khách.
Chị gửi giúp em danh sách sau buổi họp được không?
Lễ tân muốn nút to hơn, và họ có lý.
Phần đó xong rồi, chỉ cần một người xem lại.
Ai sẽ nói với phòng khám về bảng giá mới?
Để em lo, nhưng phải sau thứ Năm.
Vậy mình dời sang tháng sau và báo luôn hôm nay.
Dữ liệu bị dừng ở một tên có hai dấu cách.
Được, mình ghi lại rồi đi tiếp.`.split('\n'),
}

/** A long talk as a transcription hears it: in pieces of some words, with a few sentences for each turn. */
export function talkFor(pieces: number, people: string[]): string[] {
  const lines: string[] = []
  let speaker = 0
  for (let turn = 0; lines.length < pieces; turn += 1) {
    // The speaker changes in about a third of the turns. The step lies between 1 and one less than
    // the number of people, so it never leads back to the same place in the list.
    if (numberFor(turn, 3) % 3 === 0) speaker += 1 + (numberFor(turn, 4) % (people.length - 1))
    // Steps of five with a shift of up to two: the same sentence can't come twice in a row.
    const words = TALK.en[(turn * 5 + (numberFor(turn) % 3)) % TALK.en.length]!.split(' ')
    // A sentence of ten words makes two pieces, of six and four, both with the speaker in front.
    for (let start = 0; start < words.length; start += 6) {
      lines.push(`${people[speaker % people.length]}: ${words.slice(start, start + 6).join(' ')}`)
    }
  }
  // The last sentence may run over the wanted number, so the end is cut, even within a sentence.
  return lines.slice(0, pieces)
}
