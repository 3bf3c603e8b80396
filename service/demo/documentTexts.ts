/** What the documents say, by their id. Between them they hold every kind of block. */
export const DOCUMENT_TEXTS: Record<string, string> = {
  'doc-handbook': `How we work at Senna, in one place. If something here is wrong, change it: nobody has to ask.

## What we promise each other

- We answer clinics **on the same day**, even if the answer is “tomorrow”.
- Decisions are written down where the work is, not in a chat.
- Nobody is on call two weekends in a row.

> [!TIP]
> New here? Start with *Your first week*, which is nested below.

## Where things are

| What | Where | Who knows |
| --- | --- | --- |
| Contracts | Partner clinics | Hân |
| Prices | Bảng giá | Hân, Châu |
| Incidents | Incident reviews | Bảo |

---

## Working hours

<details>
<summary>Public holidays</summary>

Everyone takes those of the country they live in. Put them into the shared calendar **two weeks** before.

</details>`,
  'doc-first-week': `Welcome! Nobody expects you to know any of this by Friday.

- [x] Get your laptop and sign in
- [x] Say hello in the Monday meeting
- [ ] Sit at the reception of a clinic for a morning
- [ ] Read the *Patient portal brief*
- [ ] Ship something small

> [!NOTE]
> Your buddy is there for every question, also for the third time.`,
  'doc-on-call': `The phone rings when a clinic can’t see its appointments. Everything else waits until Monday.

1. Look at the status page of the calendar provider.
2. Call the clinic back within **15 minutes**, also without an answer.
3. If patients are affected, wake up the second person.

\`\`\`bash
senna clinic sync --clinic an-binh --since "2 hours"
\`\`\`

> [!WARNING]
> Never delete an appointment to “fix” a sync. They can’t be told apart from cancelled ones afterwards.`,
  'doc-on-call-vn': `Trực từ 18:00 thứ Sáu đến 8:00 thứ Hai.

- Gọi lại cho phòng khám trong vòng **15 phút**
- Ghi lại giờ gọi và tên người gọi
- Sáng thứ Hai kể lại cho cả nhóm

> [!IMPORTANT]
> Nếu bệnh nhân đang chờ ở quầy, gọi cho người trực thứ hai ngay.`,
  'doc-portal-brief': `Patients book, move and cancel their own appointments. <mark>Nothing else in the first release.</mark>

## Why now

Receptionists spend a third of their morning on the phone, and most calls only move an appointment.

> “I don’t want an app. I want to see when I’m due and change it.”
>
> A patient in District 3

## What the first release does

1. One sign-in for all clinics
2. Free times of the next four weeks
3. Moving and cancelling until the evening before

## What it doesn’t

- ~~Reminders by e-mail~~
- Payments
- Video calls

## Open questions

- [ ] Who sees the names of other practitioners?
- [x] Is the phone number at the top? Yes.`,
  'doc-portal-research': `Five conversations, two clinics, one afternoon in a waiting room.

### What people looked for first

1. The phone number
2. When their next appointment is
3. Whether they have to bring something

Nobody looked for their *treatment plan*. Three people asked if the link was safe.

> [!CAUTION]
> Two of the five couldn’t read the grey text. Check the contrast before the pilot.`,
  'doc-tone': `People read our texts between two patients. **Say it once, say it plainly**, and leave out what they know already.

## Words

- Write *clinic*, never ~~customer~~ or ~~account~~.
- Say what happens next: <mark>“We’ll call you back before noon.”</mark>
- Names of buttons stand in **bold**, keys like \`Enter\` in code.
- Examples are in [the list of messages](https://senna.example/messages).

### In Vietnamese

1. Xưng “Senna”, gọi người đọc là “anh/chị”.
2. Câu ngắn, không viết hoa toàn bộ.
   - “Dời lịch”, không phải “Thay đổi lịch hẹn”
   - “Xong”, không phải “Hoàn tất thành công”
3. Số giờ viết 24 giờ: 14:30.

> If you can’t say it to a receptionist on the phone, don’t write it on her screen.

## Notices

> [!NOTE]
> Something good to know. Nobody has to do anything.

> [!TIP]
> Something that saves time, with the way to it.

> [!IMPORTANT]
> What has to be done before going on.

> [!WARNING]
> What may go wrong, and how to avoid it.

> [!CAUTION]
> What can’t be undone. Say so *before* the button.

## Before a text goes out

- [x] Read it aloud
- [x] Try it with a long name
- [ ] Ask one person who wasn’t there

<details>
<summary>How long may a message be?</summary>

A text message has **160 letters** without tone marks, and only 70 with them. The price follows from that:

$$
price = \\lceil letters / 70 \\rceil \\cdot 450
$$

</details>

| Where | Letters | Example |
| --- | --- | --- |
| Button | 20 | Dời lịch |
| Notice | 90 | Lịch hẹn của anh/chị đã được dời. |
| Text message | 70 | Senna: mai 9:30, An Bình. |

\`\`\`ts
const greeting = isMorning ? 'Chào buổi sáng' : 'Xin chào'
\`\`\`

\`\`\`mermaid
graph LR
  Draft --> Aloud[Read aloud] --> Clinic[One clinic] --> All[All clinics]
\`\`\`

---

![First sketch.webp](attachment:file-sketch?width=40 "Short words leave room")

[Ngôn ngữ của lễ tân.csv](attachment:file-languages)`,
  'doc-untitled': '',
}

/**
 * Stands in for documents that have no text of their own. Many documents can share it, so it names
 * no clinic and no date and fits under any title. Both versions say the same with the same blocks:
 * a heading, a paragraph with one bold word or phrase, a ticked task and an open one. Change them
 * together, or a document's blocks will depend on its language. A document that needs its own
 * words gets an entry under its id above instead.
 */
const NOTES = {
  en: `## Last visit

We went through the calendar together. The reception is happy with the reminders, but wants a bigger **Move** button.

- [x] Send the new price list
- [ ] Ask about opening hours during the holidays`,
  vi: `## Lần ghé gần nhất

Đã xem lịch cùng lễ tân. Mọi người thích tin nhắn nhắc hẹn, chỉ muốn nút **Dời lịch** to hơn.

- [x] Gửi bảng giá mới
- [ ] Hỏi giờ mở cửa dịp lễ`,
}

/**
 * An entry under the id wins, and `??` falls back only when there is none, so a stored text is
 * returned whatever it holds. Otherwise the title decides the language. One letter from à to ỹ is
 * enough, in either case because of the `i` flag: “Bảng giá” gives the Vietnamese notes, “Price
 * list” the English ones. A Vietnamese title written without any marks counts as English. Long
 * dashes and curly quotes lie outside the range and don't matter. Nothing throws for an unknown
 * id, so a misspelt one shows up as visit notes and not as an error.
 */
export const textOfDocument = (id: string, title: string): string =>
  DOCUMENT_TEXTS[id] ?? NOTES[/[à-ỹđ]/i.test(title) ? 'vi' : 'en']
