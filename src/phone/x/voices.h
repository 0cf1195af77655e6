// What the people of the micro-blog write. Fans begin with a capital and end without a full stop, musicians write
// everything small, and the Music Desk writes whole sentences. "#" stands for a name, a title or a country.
#pragma once

#include "core/pool.h"

namespace game::x::voices {

// clang-format off

// ---- posts

inline constexpr Pool<6> MENTIONED({ // an artist to whom the player has spoken; begins with the artist's own handle
    "# here. read it twice, once out loud to the band",
    "# nods across the room. much respect, from one night shift to another",
    "# with a proposal. one song, two of us, and i carry my own amp",
    "# says thank you. it was a long queue, and then there was this",
    "# stopped a rehearsal to read this. the drummer needed the break anyway",
    "# is honoured. also free most evenings, if it's about music",
});

inline constexpr Pool<6> RELEASED({
    "\"#\" is out now. i am standing near the radio in a casual way",
    "i have told the whole queue at the bank that \"#\" is out now. somebody let me go first",
    "\"#\" is out. as of this minute i can think of a better title",
    "out now, and called \"#\". the last chorus is for whoever is still at work",
    "listen to \"#\" once for the song, please, and once for the tambourine, who worked very hard",
    "\"#\" has left home today. it's out, it's yours, and the studio is very quiet",
});

inline constexpr Pool<18> ARTISTS({
    "it's late. we have a perfect intro and no idea to what",
    "the take we kept has a lorry in it. the lorry is in tune",
    "recorded the silence between two songs today. it needed eleven takes",
    "kevin has written half the top ten, and today he was in our studio. i was out buying strings",
    "thank you for the streams. one of you played it nine times last night. is everything alright?",
    "somebody streams us every weekday at eight. have a good day at work, whoever you are",
    "the queue tonight went round the block and met itself. everybody was very polite about it",
    "our drummer got on the wrong bus last night and played another band's show. they say thank you",
    "the cleaner clapped after sound check. nothing tonight can beat that",
    "been rehearsing my surprised face for the encore. the band prefers the old one",
    "six hours of rehearsal. the best sound all day was the chairs being stacked",
    "we sell keyrings now. i tested one myself, and would like my keys back",
    "every poster sold. then somebody made an offer for the table",
    "to the person who has stood front left since the first show. we know. we turn that way on purpose",
    "met somebody who was at our first concert. now i have shaken hands with the whole audience",
    "honest question. do you want the long version, or do you have to get up tomorrow?",
    "what do you sing when you forget the words? quick, i'm on in a minute",
    "some weeks this is only work. then one of you sings the second verse back, and it isn't",
});

inline constexpr Pool<4> STARS_RELEASED({ // of other countries
    "\"#\" is out on both sides of the ocean. i have checked one side",
    "the new single is out and is called \"#\". my old music teacher need not reply",
    "customs opened \"#\", listened to the end and waved it through. the single is out",
    "my single \"#\" is out. it had a place on an album, but it prefers to travel alone",
});

inline constexpr Pool<6> STARS({
    "tour rehearsal, day nine. the smoke machine knows its cue better than i do",
    "looked at the chart. looked away. looked again, in case it hadn't noticed",
    "the new studio has a window. nothing got done, but we saw everything",
    "home show tonight. the driver of my old school bus is on the guest list",
    "reading your messages in the airport queue. i have let eleven people past",
    "the tour towels are here. they are good towels. i have nothing to add",
});

inline constexpr Pool<3> CHARTED({ // the player, and a country where people have found out
    "They have discovered # in #. Welcome, the queue starts behind me",
    "# made the chart in #, and I still have to be at work at nine",
    "# charted in #. Somewhere over there is a bus on which everybody hums",
});

inline constexpr Pool<3> NUMBER_ONE({
    "They put # at number one in #. I will thank them one by one, starting in the north",
    "# went to number one in #. I've told my floor at work, and two other floors",
    "# took first place in #. I have never been there, and I have never been so proud of it",
});

// ---- messages

inline constexpr Pool<20> ARTIST_MESSAGES({
    "sixteen bars on my new one are empty. they're yours, or i'll whistle",
    "would you sing one line for me? it's only the word no, but nobody here means it",
    "my guest singer is on the wrong ferry. could you come over?",
    "i need a voice that sounds as if it had just missed the last bus. i thought of you, and i mean it kindly",
    "they asked whom i want on the song. i said your name before they had finished. so, would you?",
    "let's write one together. you start, i disagree, and by midnight it's a song",
    "i have half a song. my theory is that the other half lives with you",
    "booked a studio for two by mistake. it would be a shame about the second chair",
    "are you short of chords? i have too many, and they'd like to meet you",
    "may i remix your song? i promise to put everything back",
    "i remixed your song on the train without asking. i'm sorry. it dances now",
    "please remix one of mine. i've heard it so often that i only notice the drummer breathing",
    "my remix of your song is nine minutes long. whatever i cut, i missed by evening",
    "half an hour is free before our show. the crowd still has its coats on, but it listens. yours?",
    "our support act has found a proper job. there's a seat on the bus, by the window",
    "come on tour with us. the beds are short, but the towns are kind",
    "could you open for us? the hall is very big, and nobody here wants to go in first",
    "heard your song in a shop and stayed until it was over. i own a lot of batteries now",
    "we play your song after every show, when the lights come up. people sit down again",
    "all week i've tried to be jealous of your song. it's too good for that",
});

inline constexpr Pool<24> FAN_MESSAGES({
    "I hummed your song in a job interview. They hummed back. I start tomorrow",
    "Night shift, hour seven. Your song came on, and four of us forgot to look at the clock",
    "You don't know me, but you were there for all my exams",
    "We were stuck in a lift, and somebody started your song. We meet every month now",
    "It was the worst kind of week. Your song didn't ask any questions. Thank you",
    "Thank you for the slow one. I learned to park to it",
    "Could you make an album of exactly forty minutes? That's how long my train takes",
    "Will there be an album? No pressure. I have only cleared a shelf",
    "Please play our town. The hall is a gym, but the referee would do the lights",
    "If you ever play here, I can do the parking. I already own the vest",
    "I have been first in the queue for your concert since this morning. Is there a concert?",
    "What do you sing after the second chorus? There's a bet at work, and it has grown",
    "Would you send me the words? I've been singing about a heron for a year, and I have doubts",
    "Please confirm that the last line is a happy one. I have told my whole class that it is",
    "I'd like your signature for the office wall. We had a calendar there, but it ended",
    "You signed my bus ticket once. No inspector has dared to punch it since",
    "May I ask for a signature? I have brought the form, in three copies",
    "Took a day off to hear your song in peace, and met my boss in the park, doing the same",
    "Our factory votes on one song a day. You lost to the fire drill, but it was close",
    "I drive the night bus. Your song is exactly as long as the bridge",
    "Played your song in the queue at the town hall. For once, it moved",
    "My father and I don't talk much. We had your song on in the van and still didn't, but better",
    "My first day in a new city, and somebody was whistling your song. So I stayed",
    "This is my ninth try at this message. The others were longer and also said thank you",
});

// To whatever the player wrote, kind or not: to a message about a song, a track or the studio ...
inline constexpr Pool<10> WORK_ANSWERS({
    "yes. send me something, even if it's only the part you hate",
    "let's do it. i'll clear the piano, it's full of post",
    "then we write a better one together. i'm free whenever the studio is",
    "when do we start? i'm asking with my coat on",
    "i wanted to ask you first, and then went for a walk instead. yes",
    "deal. i bring a chorus, you bring an opinion",
    "come by the studio. it's the third door, the one that says storage",
    "gladly, but i want the high part. i've been practising in the stairwell",
    "your name is on the tape already. now we need something on the tape",
    "i'm in. bring headphones, and somebody who can count to four",
});
// ... and to any other.
inline constexpr Pool<12> ARTIST_ANSWERS({
    "i've read this to the whole van. nobody spoke for two exits",
    "that's fair. i'll think about it on the long drive",
    "you're the first today who doesn't write about parking",
    "thank you for telling me. i turned the amp down to read it twice",
    "i'm keeping this one. most of what i keep is cables",
    "same here, honestly",
    "i'll answer properly when i'm off this stage. they are all looking at me",
    "showed this to our tour manager, who nodded. i've waited years for that nod",
    "good to hear from you. it's mostly invoices in here",
    "i believe you. i couldn't say why, but i do",
    "hardly anybody writes to me, they all just send files. so thank you",
    "take care of yourself. everything else can wait, even the chorus",
});

inline constexpr Pool<3> DESK_ANSWERS({
    "Thank you for your message. It has been stamped, and the stamp is dry.",
    "We would welcome an interview. One question is ready, and the whole desk is proud of it.",
    "Your message has reached the right department. There is only one, but it was quick.",
});

inline constexpr Pool<13> FAN_ANSWERS({
    "It's you. I have read this to the whole queue, and now they all want one",
    "I'm at work and can't scream, so I'm stapling very fast",
    "An answer! This phone has never been held with both hands before",
    "I printed this. The office printer did it in colour, without being asked",
    "You have no idea what this does to an ordinary week",
    "I don't know what to say, so I'm typing slowly",
    "Frame, hammer, nail. I'll write again when it hangs",
    "I laughed so loudly that I now have the carriage to myself",
    "I had prepared three replies, and none of them for the case that you answer",
    "So you're real. My colleagues owe me a lunch",
    "Thank you. I'll be normal about this in a year or so",
    "Please don't write again today, I have a meeting",
    "I've read it on the stairs, in the lift and at my desk. It's best on the stairs",
});

// clang-format on

} // namespace game::x::voices
