// What fans, musicians and critics write on the web: the forum's comments, the lyrics site's songs, album reviews.
#pragma once

#include "core/pool.h"

#include <array>

namespace game::goggle::webtexts {

// ---- the forum has been arguing since lunch

inline constexpr Pool<24>
    HYPE({"Best news of the week, and on Monday I found a parking space.",
          "I said this would happen. I said it to a wall, but the wall remembers.",
          "Finally. I had started to explain it to people who hadn't asked.",
          "This goes straight onto my list, right between soup and the sea.",
          "Whatever else comes out, this is the album of the year, and I don't even know its name.",
          "I was there from the very first song. There were six of us, and one was lost.",
          "Allow me one evening of joy. After that we can go back to arguing.",
          "I read it twice and then rang my sister, who was just ringing me.",
          "My neighbour knocked to complain, heard what it was about, and stayed.",
          "I have told the dog. The dog is also pleased, in its way.",
          "For once we all agree, and I don't know what to do with my hands.",
          "I'm at work, so please imagine me shouting.",
          "I would like to thank everybody who has put up with me since yesterday.",
          "Told my father about it. He said hm, and that's his best hm.",
          "Please nobody write anything clever now. Just let it be nice.",
          "I was going to go to bed. That was two hours and one thread ago.",
          "If this is a dream, somebody has paid a lot for the sound.",
          "I own one good jacket, and I'm putting it on for this.",
          "My sister said it would happen, and now I have to do the dishes for a month.",
          "I've never been early for anything in my life, except for this.",
          "Can we pin this? And can somebody show me how one pins things?",
          "Good news, and it isn't even raining here. I'm suspicious, but happy.",
          "I clapped on the tram. Two people joined in, and neither of them asked why.",
          "Whoever doubted it may come in quietly. There is still some cake."});
inline constexpr Pool<24>
    CRITICAL({"People are making this larger than it is. I have measured.",
              "Somebody is pushing this story up the page. I can see the fingerprints.",
              "It's fine. I have looked at it from all sides, and it's fine.",
              "It was better in the early days, when there was no early days thread.",
              "Everybody needs a new producer now and then, and I include this forum.",
              "We had this exact discussion last year, and I was wrong then, too.",
              "I'll wait until it's on the radio, and then I'll complain about the radio.",
              "Give it a week, and we'll all be back at the question about the soup.",
              "I have read the headline three times, and it gets shorter each time.",
              "In a month nobody will remember this, and I'll be the one who brings it up.",
              "I'm neither for nor against it. I'm only here because I can't sleep.",
              "There are more opinions in here than people. Somebody has brought two.",
              "Who decides such things? I'd like to decide something as well, just once.",
              "It may matter, and it may be a slow day at the paper.",
              "I don't want to spoil the mood, but I've come a long way to try.",
              "My brother works with somebody who knows more. He isn't allowed to say hello.",
              "All right, but has anybody thought of the people who carry the speakers?",
              "I'm going to need a longer article, or a shorter one.",
              "Nobody asked us. I checked my letterbox.",
              "It's either the beginning of something or a Tuesday.",
              "I had a strong view on this, and then I had lunch.",
              "Whatever they say now, they said the opposite when I still had the green sofa.",
              "I agree with everybody above me, and they don't agree with each other.",
              "Good for them, I suppose. I'm told that I say that a lot."});
inline constexpr Pool<24>
    DRAMA({"There are two sides to every story, and this one has a back entrance.",
           "I would like to see some proof. A photo, a receipt, a second receipt.",
           "Smells like promotion to me. Promotion and, very faintly, soup.",
           "Let them sort it out. I still haven't sorted out the thing with my cousin.",
           "I believed it, then I didn't, and now I'm making a list.",
           "Let's be kind, please. There is a person at the other end, and probably a lawyer.",
           "None of us was there, which has never stopped us before.",
           "If they close this thread, we'll simply go on under the one about cake.",
           "I have known about this for an hour, and I'm already an expert.",
           "Could somebody who isn't angry explain it to me? I'll wait.",
           "People used to write a letter, sleep on it, and not send the letter.",
           "There's a photo of my uncle that looks worse, and he was only waiting for a bus.",
           "I'm on the side of whoever has to clean up afterwards.",
           "This is how it began with my flatmate and me, and he still has my kettle.",
           "Before anybody says something that stays: drink a glass of water.",
           "The comments are wilder than the story. I include my own.",
           "It's only a headline. I've been wrong about headlines, and about a whole wedding.",
           "I won't take sides. I'll sit in the middle with a very big coffee.",
           "Somebody apologise, somebody accept, and let's all go to bed.",
           "My mother has read it, too. She would like everybody to eat something.",
           "If it's true, it's sad. If it isn't, it's sad in a different way.",
           "I've deleted three answers, and you would have liked the second one.",
           "I still hum the songs. My conscience and I have talked it through.",
           "The moderators have gone to lunch, and they took the good chairs."});
inline constexpr Pool<24> FANS({"The second verse does all the work, and nobody ever thanks it.",
                                "That pause before the last chorus. I held my breath and burned the rice.",
                                "There is one line in there that I'd like to have on a mug, and I own no mugs.",
                                "The beat turns round halfway through, and so did I, in the middle of the street.",
                                "I play it while I'm cooking. The food is no better, but I mind it less.",
                                "You can hear somebody smile on the last word. Listen again.",
                                "It has been on repeat since lunch, and lunch was early.",
                                "Nobody writes words like that after a good night's sleep.",
                                "I've tried to clap along and hurt myself. It was worth it.",
                                "There's a breath before the first word. I know it better than my own.",
                                "My mum thinks that it's about her. I've let her have it.",
                                "I sing the low part, my wife sings the high part, and the dog leaves.",
                                "It made a traffic jam feel like a place where one could live.",
                                "The chorus comes in like somebody who has forgotten the keys.",
                                "I learned the words in the bath, and the water was cold by the end.",
                                "Somewhere in the middle there's a tiny laugh. Nobody believes me.",
                                "It's the only thing that my whole family allows in the car.",
                                "I heard it in a shop and stood there with one shoe on.",
                                "I cried at the happy part. I don't know what that says about me.",
                                "Turn it down very low. There's a whole second song underneath.",
                                "My flatmate asked what I was listening to, and then for how much longer.",
                                "I'd like to shake the hand of whoever had the idea to stop there.",
                                "It sounds like the last evening before everybody moves away.",
                                "I don't have a favourite moment. I have a favourite four minutes."});

// What the first one writes below the title.
inline constexpr Pool<8> ABOUT_NEWS({"Saw this on the news sites this morning. Thoughts?",
                                     "I'll just leave this here and make some tea.",
                                     "Has everybody seen this? I have, and now I need company.",
                                     "Not sure what to make of it. You usually are.",
                                     "My aunt sent me the headline without a comment, so I need yours.",
                                     "I read it on the bus and missed my stop. Your turn.",
                                     "Please discuss. I've promised to be at dinner in ten minutes.",
                                     "It's all over the papers. Let's have it all over here as well."});
inline constexpr const char* ABOUT_SOMEBODY = // where nobody should argue
    "Saw this on the news sites this morning. Let's be nice for once. What do you like best about the songs?";
inline constexpr Pool<4> ABOUT_SONGS({"Been looping it all week. Drop your favourite moment below.",
                                      "I need to talk about it with somebody who isn't my kitchen.",
                                      "First listen on the train, fifth listen at the terminus. You?",
                                      "I've run out of people at home who want to hear about it."});
inline constexpr Pool<3> ABOUT_ALBUMS({"Scores only, with one sentence why. Let's keep it civil.",
                                       "Whole numbers, please. Last time somebody gave a sandwich.",
                                       "One listen doesn't count. I've made a table."});

// ---- the lyrics site

inline constexpr Pool<10> PRODUCERS({"Lowlight Larsson", "Mama Reverb", "Tin Bucket Tobias", "The Quiet Landlords",
                                     "Professor Hush", "Velma Woofer", "Half Past Nils", "Cousin Copper",
                                     "Sister Static", "Papa Fader"});
inline constexpr Pool<10> ABOUT(
    {"\"#\" is the song on which # stops boasting and looks out of the window.",
     "\"#\" shows # with a spring in the step, and by supper fans were quoting the chorus at "
     "each other.",
     "\"#\" was among the first songs that # finished in those weeks, and the others had to "
     "live up to it.",
     "# says that \"#\" was made in one night and the verse in one take, while the tea went "
     "cold.",
     "\"#\" was sung by # at a kitchen table first, and one can still hear the table.",
     "Nobody was to hear \"#\" before it was finished. # played it to a taxi driver, and he asked how it ends.",
     "# wrote \"#\" after a walk that had been planned as a short one.",
     "For a long time \"#\" had no last verse. # found it in the pocket of an old coat.",
     "# had put \"#\" in a drawer. Then somebody whistled it on the stairs, and it was the neighbour.",
     "There are three versions of \"#\". The one that # kept is the one with the mistake."});
inline constexpr std::array<Pool<4>, 12> VERSES{
    {Pool<4>({"The towers are lit like they're keeping a score", "I walk home on credit and dream on the floor",
              "One day there's a room with my name on the key",
              "Tonight it's the street and the streetlight and me"}),
     Pool<4>({"I started with nothing, a chair and a chord", "A street, then a stage, then a hand-painted board",
              "I counted the miles until counting got old", "The road has my name now, the coffee is cold"}),
     Pool<4>({"The radio whispers, the wipers keep time", "The towns have gone under, the dark is all mine",
              "There's a light in the kitchen that nobody needs", "You leave it for me, and I go where it leads"}),
     Pool<4>({"The kettle is older than both of us now", "It sings every morning, it never learned how",
              "You left a blue cup on the edge of the sink", "I wash it on Sundays and leave it to think"}),
     Pool<4>({"We carried the sofa up eleven flights", "Then slept on the floor under strangers' lights",
              "I'd carry it down, and then up once again", "To hear you say wait, and then count to ten"}),
     Pool<4>({"The harbour was quiet, the boats were asleep", "I told it a secret it promised to keep",
              "The morning came in with the tide and the nets", "And nobody asked what the water forgets"}),
     Pool<4>({"My father's old coat has a hole in the sleeve", "I wear it to places I'm not sure I'll leave",
              "There's still an old ticket he kept for the train", "I hold it sometimes when I'm out in the rain"}),
     Pool<4>({"They closed the old dance hall, they sold the sign", "The corner by the window was yours and mine",
              "I bought a small board with the mark of your heel", "It stands in my hallway to tell me it's real"}),
     Pool<4>({"The night shift is over, the street is still wet", "The bakery's open, the sun isn't yet",
              "I buy us two rolls and I carry them slow", "You'll say you were sleeping. I'll say that I know"}),
     Pool<4>({"Your letter came late with a stamp from the coast", "It said who was well, and who burned the toast",
              "I read it for words that you didn't put down", "And walked it all evening around the whole town"}),
     Pool<4>(
         {"The snow kept the footprints as far as the gate", "You came to the door, and you stood there to wait",
          "I found them at morning and stood where you'd stood", "And knocked on my own door as hard as I could"}),
     Pool<4>({"My sister is learning to drive in the rain", "She stalls at the lights, and she starts it again",
              "She sings with the wipers, a line and a half", "I look out the window, so no one sees me laugh"})}};
inline constexpr Pool<12>
    NOTES({"Written in a very small room, with a borrowed microphone that had to be back by ten.",
           "For everybody who said that it would never work. They have all been sent a copy.",
           "Here the producer went outside and came back with a bucket. It is the drum that you hear.",
           "An older song, never released, ended with a question. This line is the answer.",
           "The first version was twice as long. The missing half is in a drawer, and it's doing well.",
           "Sung sitting down. Standing up, it sounded like somebody who wanted something.",
           "The chair that you hear belongs to the studio. It was asked to stay.",
           "This line was nearly cut. Somebody at the back of the room said no, very quietly.",
           "Written on the way there, and sung on the way back.", "A true story, apart from the weather.",
           "There are two voices here. The second one is the same person, an hour later.",
           "The word in the middle was another one every night. Since the recording it has to stay."});

// ---- album reviews: who and what, a verdict, a closer look, and what remains of it

inline constexpr Pool<5> CRITICS({"Beatrix Hollowend", "Florian Quistorp", "Tamsin Overbeek", "Ignatius Pellworm",
                                  "Agnes Winterhalm"});
inline constexpr Pool<10>
    OPENINGS({"# and \"#\" arrive with expectations attached, and meet them head on in their own way.",
              "We had asked for silence, and then # came in with \"#\" and sat down on it.",
              "Whoever claims to know # should take \"#\" home for a week.",
              "With # one never knows where the door is, and \"#\" has at least two.",
              "Here is #, here is \"#\", and here is a reviewer who has cancelled dinner.",
              "There were two ways to write about # and \"#\". This is the third one, after some tea.",
              "# put \"#\" on the table and left the room, as one does with a letter or a cake.",
              "When # sent us \"#\", the whole office closed its eyes. Two of us opened them again quite late.",
              "One can hear # think on \"#\", and the thinking is done in a chair that creaks.",
              "It took # a while to let go of \"#\", and one can still see the fingerprints."}); // artist and title
inline constexpr std::array<Pool<6>, 3> HIGH{
    {Pool<6>(
         {"Nothing on it is accidental, not even the accidents. Every door opens into the right room, and the one that stays closed is closed for a reason.",
          "One puts it on to check something, and gets up again when it has long been over. The coffee is cold. One makes a new one, and puts it on once more.",
          "It knows exactly how large it is. It takes up one room, leaves the furniture where it was, and afterwards the room is a better one.",
          "We had prepared a few objections, and they are still lying on the table. Nobody has picked them up. They look a little ashamed of themselves.",
          "It is generous without raising its voice. It gives away on one evening what others would have saved for three, and there is still something in the cupboard.",
          "Every song seems to know the others, and they get on. None of them pushes to the front, and so one ends up at a long table with all of them."}),
     Pool<6>(
         {"It is good the first time and better the hundredth, and somewhere in between it becomes the thing by which others are measured. We have marked its height on the door frame.",
          "The quiet places are the best ones. One can hear that somebody had a further idea there, looked at it for a long time, and put it back.",
          "What sounds easy on it can't have been. But nobody shows us the sweat, and nobody asks to be admired, and so we admire it all the more.",
          "It surprises without jumping out from behind a door. One looks up, something has changed, and one couldn't say since when.",
          "A colleague who has disliked everything for years asked to borrow it over the weekend. It is Thursday, and the colleague doesn't answer the telephone.",
          "Even the ending is right. It doesn't bow, and it doesn't slam anything. It puts on its coat, looks round once more, and leaves the light on for us."}),
     Pool<6>(
         {"There are places on it from which one can see other albums, quite small, with their lights on. Whatever is written about this name from now on will have to begin here.",
          "One doesn't need to own many albums. But this one should stand where it can be reached in the dark, without a lamp and without shoes.",
          "Other musicians will hear it and go home early. Some of them will be back at work by morning, and that is the best thing that an album can do.",
          "We have no advice for anybody who can do this. We would only like to know what there was for lunch, and whether there is any left.",
          "In some years there is one of these, and in some there isn't. We have stopped waiting for the next one for now, and are sitting quite comfortably.",
          "If anybody asks what all the fuss is about, don't explain anything. Move over a little, and make room on the sofa."})}};
inline constexpr std::array<Pool<6>, 3> MID{
    {Pool<6>(
         {"There is much to like, and most of it is in the same half. The album can't decide whether it wants to be a letter or a party, and so it reads the letter aloud at the party.",
          "It is a friendly album, and it means well. It holds the door for everybody, and in the end it is the last one in and has forgotten what it wanted to say.",
          "One can tell that much was tried, and nearly as much was kept. A smaller suitcase would have done it good. Everything in it is clean and folded.",
          "It walks with a steady step, and only rarely somewhere new. But it knows the way, it whistles, and one doesn't mind the company.",
          "There is a very good short album in here. It shares its flat with a longer one, and the longer one has taken the bigger room.",
          "It wants to be liked, and it succeeds more often than not. Only when it forgets about us for a moment does it become beautiful."}),
     Pool<6>(
         {"The best songs could stand near the front of any collection of the year. The weakest ones left the house in a hurry, with one arm in the coat.",
          "Some of it stays in the ear until evening. Some of it leaves by the door through which it came in, and says goodbye so politely that one hardly notices.",
          "The strong moments carry what the others put down. That works surprisingly often, and now and then one would like to take a corner and help.",
          "Where it takes its time, one leans forward. Where it hurries, one looks at the clock, and the clock is only slightly ahead.",
          "There are ideas in it for which others would give their good coat. They stand a little too far apart, like guests who haven't been introduced.",
          "Nobody will quarrel about it. We tried in the office, for form's sake, and ended up talking about the weather and humming."}),
     Pool<6>(
         {"One listens gladly, and once more, and then looks up, as if somebody had been about to speak. The great one is still to come. One can hear it in the next room.",
          "It is worth an evening, and perhaps a second one. After that it may stay on the shelf, at eye level, between two that one plays more often.",
          "We recommend it for cooking. That isn't an insult. We cook every day, and we are particular about who is in the kitchen.",
          "One wishes for a little more courage next time, and a little less varnish. The wood underneath is good, and it has been waiting.",
          "In the end one has spent a pleasant hour and can't quite say with whom. One would still wave across the street.",
          "It doesn't keep all of its promises. But it made them with a straight face, and we will be there when it tries again."})}};
inline constexpr std::array<Pool<6>, 3> LOW{
    {Pool<6>(
         {"Everything on it has been polished until one can see oneself, and then there is little else to see. It says nothing wrong. It says nothing new, either.",
          "It begins with a great gesture and then looks for something to go with it. It is still looking when it ends, also under the sofa.",
          "One would like to say something kind about it, and so: it is very tidy. One could eat off it. One would only have to bring the food.",
          "It has the air of a meeting that could have been a letter. Everybody was there, everybody nodded, and somebody took notes.",
          "There is a lot of it. One notices that most of all while it is going on, and a little less during the walk that one takes in the middle.",
          "It knocks, comes in, and has nothing to say. We offered it a chair and waited. It was rather a long evening for all of us."}),
     Pool<6>(
         {"The songs drift past like boats that all have the same name. Now and then somebody rows, and then it is a guest.",
          "One song resembles the next as one waiting room resembles another. In each of them there is a plant, and none of the plants is real.",
          "Where a feeling would belong, there stands a very large door. We went through it. Behind it was the corridor from which we had come.",
          "Good people have worked on it, and one hears them being careful. Nobody wanted to break anything, and so nothing was touched.",
          "It quotes what has worked before, and it quotes correctly. One keeps turning round to see who is really speaking.",
          "The one great moment comes late and doesn't stay, like a favourite uncle on the way to somebody else's party."}),
     Pool<6>(
         {"Here and there something glows under all the careful decisions, and one remembers why one came. Then somebody puts another careful decision on top.",
          "It isn't a disaster. Disasters have something to tell. This one will be forgiven, and nobody will notice that it was.",
          "Everybody is allowed one of these. One puts it at the back, airs the room, and begins again with an open window.",
          "We don't believe that this was all. Somewhere there must be a drawer with the songs that were too strange, and we would like to hear the drawer.",
          "Whoever likes it shouldn't be talked out of it. A cardigan doesn't have to be new to be warm, and nobody has to look at the elbows.",
          "Next time, please, with a mistake in it. We would have loved to meet somebody, and we had put out the good cups."})}};

} // namespace game::goggle::webtexts
