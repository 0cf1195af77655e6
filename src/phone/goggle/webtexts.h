// What fans, musicians and critics write on the web: the forum's comments, the lyrics site's songs, album reviews.
#pragma once

#include "core/pool.h"

#include <array>

namespace game::goggle::webtexts {

// ---- the forum has been arguing since lunch

inline constexpr Pool<8>
    HYPE({"Best news of the week, and on Monday I found a parking space.",
          "I said this would happen. I said it to a wall, but the wall remembers.",
          "Finally. I had started to explain it to people who hadn't asked.",
          "This goes straight onto my list, right between soup and the sea.",
          "Whatever else comes out, this is the album of the year, and I don't even know its name.",
          "I was there from the very first song. There were six of us, and one was lost.",
          "Allow me one evening of joy. After that we can go back to arguing.",
          "I read it twice and then rang my sister, who was just ringing me."});
inline constexpr Pool<8> CRITICAL({"People are making this larger than it is. I have measured.",
                                   "Somebody is pushing this story up the page. I can see the fingerprints.",
                                   "It's fine. I have looked at it from all sides, and it's fine.",
                                   "It was better in the early days, when there was no early days thread.",
                                   "Everybody needs a new producer now and then, and I include this forum.",
                                   "We had this exact discussion last year, and I was wrong then, too.",
                                   "I'll wait until it's on the radio, and then I'll complain about the radio.",
                                   "Give it a week, and we'll all be back at the question about the soup."});
inline constexpr Pool<8> DRAMA({"There are two sides to every story, and this one has a back entrance.",
                                "I would like to see some proof. A photo, a receipt, a second receipt.",
                                "Smells like promotion to me. Promotion and, very faintly, soup.",
                                "Let them sort it out. I still haven't sorted out the thing with my cousin.",
                                "I believed it, then I didn't, and now I'm making a list.",
                                "Let's be kind, please. There is a person at the other end, and probably a lawyer.",
                                "None of us was there, which has never stopped us before.",
                                "If they close this thread, we'll simply go on under the one about cake."});
inline constexpr Pool<8> FANS({"The second verse does all the work, and nobody ever thanks it.",
                               "That pause before the last chorus. I held my breath and burned the rice.",
                               "There is one line in there that I'd like to have on a mug, and I own no mugs.",
                               "The beat turns round halfway through, and so did I, in the middle of the street.",
                               "I play it while I'm cooking. The food is no better, but I mind it less.",
                               "You can hear somebody smile on the last word. Listen again.",
                               "It has been on repeat since lunch, and lunch was early.",
                               "Nobody writes words like that after a good night's sleep."});

// ---- the lyrics site

inline constexpr Pool<10> PRODUCERS({"Lowlight Larsson", "Mama Reverb", "Tin Bucket Tobias", "The Quiet Landlords",
                                     "Professor Hush", "Velma Woofer", "Half Past Nils", "Cousin Copper",
                                     "Sister Static", "Papa Fader"});
inline constexpr Pool<4>
    ABOUT({"\"#\" is the song on which # stops boasting and looks out of the window.",
           "\"#\" shows # with a spring in the step, and by supper fans were quoting the chorus at "
           "each other.",
           "\"#\" was among the first songs that # finished in those weeks, and the others had to "
           "live up to it.",
           "# says that \"#\" was made in one night and the verse in one take, while the tea went "
           "cold."});
inline constexpr std::array<Pool<4>, 3> VERSES{
    {Pool<4>({"The towers are lit like they're keeping a score", "I walk home on credit and dream on the floor",
              "One day there's a room with my name on the key",
              "Tonight it's the street and the streetlight and me"}),
     Pool<4>({"I started with nothing, a chair and a chord", "A street, then a stage, then a hand-painted board",
              "I counted the miles until counting got old", "The road has my name now, the coffee is cold"}),
     Pool<4>({"The radio whispers, the wipers keep time", "The towns have gone under, the dark is all mine",
              "There's a light in the kitchen that nobody needs",
              "You leave it for me, and I go where it leads"})}};
inline constexpr Pool<4>
    NOTES({"Written in a very small room, with a borrowed microphone that had to be back by ten.",
           "For everybody who said that it would never work. They have all been sent a copy.",
           "Here the producer went outside and came back with a bucket. It is the drum that you hear.",
           "An older song, never released, ended with a question. This line is the answer."});

// ---- album reviews; the three paragraphs of a tone stand together

inline constexpr Pool<5> CRITICS({"Beatrix Hollowend", "Florian Quistorp", "Tamsin Overbeek", "Ignatius Pellworm",
                                  "Agnes Winterhalm"});
inline constexpr const char* OPENING =
    "#'s \"#\" arrives with expectations attached, and it meets them head on in its own way.";
inline constexpr Pool<3> HIGH({"Nothing on it is accidental, not even the accidents. Every door opens into the "
                               "right room, and the one that stays "
                               "closed is closed for a reason.",
                               "It is good the first time and better the hundredth, and somewhere in between it "
                               "becomes the thing by which others are "
                               "measured. We have marked its height on the door frame.",
                               "There are places on it from which one can see other albums, quite small, with "
                               "their lights on. Whatever is written "
                               "about this name from now on will have to begin here."});
inline constexpr Pool<3> MID({"There is much to like, and most of it is in the same half. The album can't decide "
                              "whether it wants to be a letter or a "
                              "party, and so it reads the letter aloud at the party.",
                              "The best songs could stand near the front of any collection of the year. The "
                              "weakest ones left the house in a hurry, "
                              "with one arm in the coat.",
                              "One listens gladly, and once more, and then looks up, as if somebody had been about "
                              "to speak. The great one is still to "
                              "come. One can hear it in the next room."});
inline constexpr Pool<3> LOW({"Everything on it has been polished until one can see oneself, and then there is "
                              "little else to see. It says nothing "
                              "wrong. It says nothing new, either.",
                              "The songs drift past like boats that all have the same name. Now and then somebody "
                              "rows, and then it is a guest.",
                              "Here and there something glows under all the careful decisions, and one remembers "
                              "why one came. Then somebody puts "
                              "another careful decision on top."});

} // namespace game::goggle::webtexts
