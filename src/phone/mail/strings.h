// The mails that the career brings.
#pragma once

#include "core/i18n/i18n.h"

#include <array>

namespace game::mail::strings {

using Text = i18n::TextOf<"mail">;

inline constexpr Text YOU = "you", HI = "Hi #,", DEAR = "Dear #,", HELLO = "Hello #,";
inline constexpr Text DATE = "#/#/#"; // month, day, year
inline constexpr Text QUOTED = "\"#\"";

namespace welcome {
inline constexpr Text SUBJECT = "Welcome to your new iPear",
                      READY = "Your iPear is ready. Your apps, your music and your fans, all in one place.",
                      TIP = "Tip: hold an app until it trembles. Then it can be moved.", FROM = "The Pear Team";
}

namespace label {
inline constexpr Text FROM = "Your label", SUBJECT = "Welcome to the family",
                      EXCITED = "We are excited to have you with us.",
                      AGREED = "As agreed, this is what we are looking forward to: #.", // "2 albums, 1 single"
    HISTORY = "Let's make history.", SIGNED = "# A&R";
}

namespace fan {
inline constexpr std::array NAMES{"Maya R.",     "jordan_k", "Lena Ortiz", "Theo B.",
                                  "kayla.music", "Sam W.",   "Nico",       "Ari P."};
inline constexpr Text HEY = "Hey #!", STREAMS = "# {stream|streams} and counting - you deserve every one.";
inline constexpr std::array<Text, 22> LINES{
    "\"#\" got me through this year. I play it every morning on the way to work.",
    "\"#\" is on repeat in my car. My little sister knows every word.",
    "\"#\" was playing when I got my acceptance letter. Thank you for this one.",
    "\"#\" hit different at 2 a.m. Please never stop making music.",
    "My grandfather hums \"#\" in the garden and says that he has always known it.",
    "They played \"#\" when I left my old job. I went back in and stayed for another year.",
    "\"#\" is what wakes me up. For the first time I'm out of bed before the second verse.",
    "\"#\" came on at the dentist's, and I forgot to be afraid.",
    "We painted the whole kitchen to \"#\". There is a bit of yellow on the radio now.",
    "My brother and I sang \"#\" on the phone, six hours apart. I was early, he was late.",
    "I'm a baker, and \"#\" is exactly as long as the rolls need at the end.",
    "I drive an ambulance. On the way back we play \"#\", and nobody has to say anything.",
    "I teach swimming. \"#\" is four lengths, if nobody talks.",
    "I work nights. When \"#\" comes on, it is nearly morning.",
    "\"#\" was on when we crossed the border. The guard asked us to turn it up.",
    "My grandmother hears badly, but for \"#\" she lays her hand on the speaker.",
    "\"#\" was the last thing the old radio played. I think it was content.",
    "We missed a train because of \"#\". Nobody wanted to get out of the car.",
    "I asked my daughter to draw \"#\". It is a lighthouse, and it hangs in the kitchen.",
    "The lift stopped between two floors, and somebody had \"#\". We were nearly sorry when it moved.",
    "I took the long way home with \"#\", and then once more around the block.",
    "\"#\" was on when the doctor called. It was good news, and now it always sounds like that."};
} // namespace fan

namespace world {
inline constexpr Text SUBJECT = "Your month around the world", THERE = "there",
                      TRAVELLED = "Here is how your music travelled this month.",
                      GREW = "Where you grew this month:", KNOWN = "#: #% known (+#)",
                      BREAKTHROUGHS = "Breakthroughs:", NUMBER1 = "#1 in #", ENTRY = "First chart entry in #",
                      CERTIFIED = "Certified abroad:", LEVEL_IN = "# in #",
                      GLOBAL = "Your best place on the Global 200 so far: #", FROM = "The Worldwide Desk";
}

namespace friends {
inline constexpr Text YO = "Yo #,";
struct Letter {
    Text subject, text;
};
inline constexpr std::array<Letter, 20> LETTERS{
    {{"Studio this week?",
      "I've got a beat that's crazy, I keep hearing you on it. Let me know when you're free - my studio, my treat."},
     {"Are you up?",
      "Can't sleep, made a loop. It's four bars and already smarter than me. Come by and tell it what to do."},
     {"You left your hat here", "It's on the piano, and it looks good there. Pick it up, or stay and play. I have "
                                "dumplings."},
     {"Second chorus, help",
      "I have one chorus and I need two. You always know where the other one lives. Coffee's on me."},
     {"No reason",
      "Just checking on you. If you're tired, sleep. If you're bored, I have the studio until midnight."},
     {"I told them you'd say yes",
      "They asked who else should be in the room, and I said your name before I'd thought about it. Was that right?"},
     {"New speakers",
      "They're so good that I hear my own mistakes from last year. Bring something of yours, I want company."},
     {"Dinner, then noise?",
      "My mum has cooked for nine, and we are two. After that we can see what the drum machine thinks."},
     {"The drummer is back",
      "He says that he was never away, only very quiet. We're trying it at eight. There is a "
      "chair for you."},
     {"One microphone, two singers",
      "I want to try how they did it in the old days. One of us has to stand further "
      "back, and I suspect that it's me."},
     {"I kept the bad take", "You laughed in the middle of it, and now the song needs that. May I leave it in?"},
     {"A house with a piano",
      "I was only going to look at it. The owner said that the piano stays, and so did I. Come and hear the kitchen."},
     {"It rained into the amp",
      "It has never sounded better, and I don't know how to tell it. Can you listen before it dries?"},
     {"Your old demo",
      "I found it in a coat. You count in, you cough, and then it's very good. I've made you a copy."},
     {"Nobody came on Tuesday",
      "So we played for the barman, and he asked for one more. I thought you'd like to know that it still works."},
     {"A word for rain",
      "I have a line that needs one with two syllables. You're the only person I can ask at this hour."},
     {"I said no today", "To a big thing, with a pool. I feel fine, and a little sick. Walk with me?"},
     {"My train stops in your town",
      "Eleven minutes on platform four. I'd bring the new song, and you'd have to bring your ears."},
     {"We lost the bass player",
      "In a department store, not for good. We have an hour. Do you remember how the slow one goes?"},
     {"It is finished", "I played it to the wall, and the wall liked it. Now I need somebody who can say no."}}};
inline constexpr std::array<Letter, 4> TO_PRISON{
    {{"Still here",
      "I don't know what you're allowed to have, so I'm sending words. Everybody asks about you. I tell them that "
      "you're writing."},
     {"Your chair",
      "Nobody sits on it. We tried a plant once, but it looked wrong. Take care of yourself in there."},
     {"News from outside",
      "The van failed its test, the drummer passed his. That's all. I'll visit when they let me."},
     {"One more week", "That's how I count it. Eat, sleep, write it down. When you're out, my studio, my treat."}}};
} // namespace friends

namespace deal {
inline constexpr Text SUBJECT = "An offer for you: #", SOME = "a deal", EXCLUSIVE = "exclusive",
                      OFFER = "Our editors would love to work with you: #, # weeks, with an advance of $#.",
                      SPOTLIGHT = "Our editors would love to work with you: #, # weeks.",
                      ANSWER = "Open the overview of your streaming services to answer.", OPEN = "Open Streaming";
}

namespace sync {
inline constexpr Text SUBJECT = "Licensing request: #", YOUR_SONG = "your song",
                      OFFER =
                          "A brand would like to license \"#\" for $#. The offer stands for # more {week|weeks}.",
                      BEST = "Best,", OPEN = "Open Offers";
}

namespace statement {
inline constexpr Text SUBJECT = "Your weekly statement", WEEK_NET = "# this week.",
                      WEEK_STREAMS = "# {stream|streams}.", WEEK = "Week #, #", NET = "Net: #",
                      STREAMS = "Streams: #", BALANCE = "Balance today: $#";
}

namespace payday {
inline constexpr Text SUBJECT = "Payday: $#", PAY = "Your pay as # for this week: $#.",
                      LEFT = "# {week|weeks} left on the contract.";
}

namespace receipt {
inline constexpr Text HOME = "Receipt for your new home", RIDE = "Receipt for your new ride",
                      THANKS = "Thank you for your purchase.", TOTAL = "Total: $#", PAID = "Paid with Pear Card.";
}

namespace newsletter {
inline constexpr Text MORE = "Read more in NEWS.",
                      WHY = "You receive this newsletter because you follow music news.";
}

namespace award {
inline constexpr Text LATE_SUBJECT = "An award for #", FAMILY = "To the family of #,",
                      STOOD = "In the hall everybody stood up, and nobody wanted to be the first to sit down. This "
                              "belongs with you now.";
inline constexpr Text SEVERAL = "On behalf of everybody who was there: congratulations. All of these are yours.",
                      FOR = "# for \"#\"", ON_THEIR_WAY = "# trophies are on their way. Please have a shelf ready.";
inline constexpr Text SUBJECT = "Congratulations, winner!",
                      WON = "On behalf of #, congratulations on # (#) for #. Your trophy is on its way.",
                      WON_SELF = "On behalf of #, congratulations on # (#). Your trophy is on its way.",
                      CLASSIC = "On behalf of the Academy, congratulations on your win in #. Your trophy is on its "
                                "way.";
} // namespace award

namespace promo {
struct Offer {
    Text subject, text;
};
inline constexpr std::array<Offer, 4> AMAZONE{
    {{"3 months of Unlimited, on us", "Millions of songs, ad-free. Try Amazone Music Unlimited free for 3 months."},
     {"Your basket is lonely", "You looked at a lamp once. The lamp hasn't forgotten. Free delivery, all week!"},
     {"Last chance, again",
      "Our last chance was so popular that we are having another one. A month of music for nothing!"},
     {"Headphones, now for both ears", "Order before midnight, hear it by noon. Two sides, one price!"}}};
inline constexpr std::array<Offer, 4> TICTOK{
    {{"You're invited to the Creator Fund",
      "Creators like you are earning from their videos. Join the Creator Fund today."},
     {"Somebody is dancing without you", "It takes fifteen seconds and one clean wall. Film yours today!"},
     {"Your neighbour is famous now",
      "It was the one with the ladder. Hurry, before the other neighbour does it, too!"},
     {"New: everything, but shorter", "Try the shorter video. It's over before you know it. Was that it? Yes!"}}};
inline constexpr std::array<Offer, 4> MERCH{
    {{"20% off your next merch drop", "Hoodies, vinyl, tees. Use code GLOWMONT20 at checkout."},
     {"Your face, now on mugs", "Also on socks, umbrellas and one very large towel. Ask for our samples!"},
     {"We found nine thousand hats", "They are good hats, and there is no name on them yet. It could be yours!"},
     {"Badges! Badges! Badges!", "One hundred for the price of ninety. Nobody has ever regretted a badge!"}}};
inline constexpr Text TERMS = "Terms apply.", WRAPPED = "Your # Wrapped is here",
                      WRAPPED_TEXT = "See your year in music, and how your fans listened to you.";
} // namespace promo

} // namespace game::mail::strings
