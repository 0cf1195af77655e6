// What the papers write below a headline, by the kind of news: what happened, how people take it, whom we asked,
// and what comes next. A paragraph stands under every headline of its kind. "#" is whom it is about and, in quotes,
// the song or album: such a paragraph only stands where the story has them.
#pragma once

#include <array>
#include <string_view>

namespace game::news::texts {

inline constexpr size_t MOST = 20; // alternatives; most kinds have fewer

using Group = std::array<const char*, MOST>;
struct Quote {
    const char *text = nullptr, *speaker = nullptr;
};
struct Kind {
    std::string_view name;
    std::array<Group, 3> groups;
    std::array<Quote, MOST> quotes;
};

// What has no kind of its own here reads like the first one.
inline constexpr std::array<Kind, 24> KINDS{{
    // ---- Rolling Rock was there, in the van
    {"trend",
     {{{"I have seen a few of these weeks come and go, most of them through the window of a van, and the ones that "
        "mattered never looked like much from outside. Somebody turned up the volume, somebody else didn't "
        "complain, and that was that.",
        "You could feel it before anybody had written it down, the way you feel that a party has moved to the "
        "kitchen. Nobody announces it. You just notice that you are standing next to the coats, alone, with a full "
        "glass.",
        "There was a time when such news took a month to reach the far side of the country, and arrived with mud "
        "on its boots. Now it is there before breakfast, and it still looks as if it had slept in the van.",
        "Music has always moved like a crowd that leaves a field at night. Nobody knows the way, everybody follows "
        "the one with the torch, and in the morning it turns out that the torch was only looking for its tent.",
        "I first heard \"#\" from a van that was being towed. The driver had forgotten to turn off the radio, or "
        "had left it on as a farewell. The whole street stood still and listened to it leave.",
        "Music travels like a good pen. You lend it to somebody, that person lends it on, and months later it "
        "turns up in another town and still writes. I have seen it happen with \"#\".",
        "There is a rehearsal room by the canal where such things are noticed first, because the walls are thin "
        "and the bands are polite. On Monday they all played the same rhythm. On Tuesday somebody asked who had "
        "started it.",
        "I keep a list of the days on which something changed, and most of them were Tuesdays, with rain, in "
        "towns that had one good kitchen and no parking. Nobody took a picture. We were all looking for the "
        "extension lead.",
        "The first one to tell me was the man who rents out the vans. He always knows before the papers do, "
        "because he hears what is still playing when the vans come back.",
        "You can read a lot in a corridor behind a stage. This time it was in what people hummed on the way to "
        "the coffee, and they all hummed in the same direction, if you know what I mean. If you don't, come "
        "along some time.",
        "Every few months somebody knocks on the side of the van and says, have you heard. Usually I have "
        "heard. This time I turned off the engine, and then the radio, and listened to what came from the "
        "house across the road.",
        "I have an old map on which I mark where I was when things like this happened. There is more coffee on "
        "it than ink. I have added one more cross, near a petrol station with surprisingly good pears.",
        "I heard \"#\" through two walls and a curtain, in a hotel where even the lift was tired. By the "
        "second night I was standing in the corridor in my socks, next to three others, and nobody explained "
        "anything.",
        "There is a dent in my dashboard where I beat time, and it has got deeper since \"#\". The garage says "
        "that it can be repaired. I told them that it isn't damage, it's a diary.",
        "When the sound check was over, nobody in the hall asked for the old songs. Somebody asked for \"#\", "
        "and the band, who hadn't written it, looked at each other and played it anyway, badly, and with great "
        "love."},
       {"In the bar across from the rehearsal rooms they had talked it through by eleven. The drummers were for "
        "it, the singers wanted to sleep on it, and the woman behind the bar, who has outlasted all of them, went "
        "on polishing the same glass.",
        "I rang three people whose ears I trust. One was delighted, one was asleep, and one talked for an hour "
        "about the carpet of a studio that no longer exists. I learned the most from the third call.",
        "People who love music take such things personally, and so they should. I saw two strangers stand in front "
        "of a record shop and explain it to each other, both of them kindly, and both from the beginning.",
        "Opinions differ, which is what they are there for. The young ones say that it was about time, the old "
        "ones say that they had it first, and somewhere between them a sound engineer says nothing and turns one "
        "knob.",
        "A woman who sells shirts at concerts has begun to hum \"#\" while she folds them, and people who sell "
        "shirts don't hum. They count. I asked her about it, and she looked at me as if I had read her diary.",
        "At the bus station two people were arguing over who had heard \"#\" first. It went back and forth for a "
        "while. Then an old man with an accordion case said that he had, and nobody dared to ask when.",
        "The crew noticed before the critics did, because the crew stands where the people are. One of them showed "
        "me with both hands how a room moves now. It used to go like this, I was told, and now it goes like that.",
        "I asked around at the motorway services, where you meet everybody sooner or later. Two bands had "
        "noticed, one had been asleep, and the woman at the till had a theory that was better than mine.",
        "My old tour manager says that it will pass. He said that about the electric guitar as well, and about "
        "me. I rang him again in the evening, and he was humming.",
        "The ones who carry the speakers have a simple way of measuring such things. They look at how many "
        "people stay while the chairs are being stacked. It was a lot, they said, and some of them helped.",
        "In the guest house they had put a radio on the breakfast table. When \"#\" came on, the knives went "
        "quiet, one after the other, until only the toaster was still working.",
        "A plasterer told me that he needs two rooms for \"#\", and one more for the silence afterwards. He "
        "has done our whole studio that way, and you can hear it in the corners."},
       {"What comes next is anybody's guess, and I have guessed wrong in better shoes than these. I will be there "
        "all the same, near the back, where the sound is good and the floor doesn't stick.",
        "Give it a few weeks. By then it will be normal, or forgotten, or the one thing that somebody's little "
        "sister can't live without, and she will be right, because she is the one who stays until the last song.",
        "None of this will be decided by people like me. It will be decided tonight, in a small room with a low "
        "ceiling, by four people who can't agree on who carries the amplifier.",
        "I wrote the date on the back of a set list, as I always do. The drawer is full of them. Most of the names "
        "have faded by now, and it is still the first thing that I would carry out of the house.",
        "Next week it will be another song, and I will have an opinion on that one as well. But tonight the road "
        "is straight, the van is quiet, and somebody in the back has just asked for \"#\" again.",
        "I stopped predicting such things in the year of the pan flute. I only write down the date and buy the "
        "good batteries. Whatever it is going to be, I would like to hear it coming.",
        "If you play in a band, don't change anything because of this. If you don't, this might be the week. There "
        "is always somebody who owns a drum kit and has nobody to carry it.",
        "I don't know what it means, and I have stopped pretending that I do. I only know that I drove past my "
        "own exit last night, and that nobody in the van said a word about it.",
        "Ask me again in a year. I'll be in the same bar, on the same stool, and one of us will have been "
        "right. The other one pays for the peanuts.",
        "So keep a window open, also when it's cold. That's the whole advice. It has cost me a few scarves "
        "over the years, and it has never let me miss anything.",
        "The next town is two hours away and has a hall with a real curtain. If it has arrived there as well, "
        "I'll know it by the way they hold the door for us."}}},
     {{{"I was against it until my foot joined in", "a bass player outside a petrol station"},
       {"They always say it's over, and then they ask to borrow the record", "a woman who runs a small club"},
       {"We drove past it, turned round, and now we live there", "a roadie on a folding chair"},
       {"My daughter explained it to me, and I explained it to the van", "a driver of many bands"},
       {"It isn't for me, and I have been listening since Tuesday", "the owner of a rehearsal room"},
       {"I thought it was the engine, and then the engine had a chorus", "a mechanic under a tour bus"},
       {"We all had the same idea, and it was somebody else's", "a guitarist outside a rehearsal room"},
       {"I'd like to say I saw it coming, but I was tuning", "a bass player with one string"},
       {"It's loud in the right places now", "a doorman with cotton in both ears"},
       {"I heard it first from somebody who couldn't sing", "the barber across from the station"},
       {"It got into the van and hasn't paid for petrol yet", "a driver with a thermos"},
       {"We don't follow fashions, we just happen to walk behind them", "a singer with new boots"},
       {"I nodded in time, and I was asleep", "a lighting technician"},
       {"My knees knew it before I did", "a retired drummer"},
       {"The neighbours play it now, so I play it, too", "a man on a balcony"}}}},
    {"goal",
     {{{"Every musician I ever rode with had a list somewhere. It was written on a hand, on a guitar case or on "
        "the back of a bill from a garage, and at night it was read out loud by whoever couldn't sleep.",
        "There are things that you tell the press and things that you tell the dashboard at three in the morning, "
        "and plans are of the second kind. This one got out, as they do, through a window that never quite closed.",
        "Nobody plans a career. You plan a Thursday, and if the Thursday holds, you dare to look at the Friday, "
        "and years later somebody calls it a road and asks you about the turns.",
        "It is a short line on a piece of paper, and I have seen people drive through the night for shorter ones. "
        "What counts is that somebody wrote it down, because from then on it looks at you.",
        "I once asked # about plans, at the back door of a hall that no longer stands, and got a shrug and half a "
        "sandwich. I should have looked at the napkin. I believe now that it was all on there.",
        "Somebody who knows # has told me about a list on a fridge, held by a magnet in the shape of a lemon. It "
        "is written in pencil. The lines that are crossed out are the only ones in ink."},
       {"In the van such news is dealt with quickly. Somebody claps, or somebody claps a shoulder, a bag of "
        "peanuts goes round, and then the talk returns to the question of who left the map in the last town.",
        "The people around take it well, and they would have taken it well the other way round. The bass player "
        "had it in the diary. The driver had it in the diary a week later, and both of them brought cake.",
        "You find out who your friends are on days like this, I was told, and they turned out to be the same ones "
        "as before, at the same table, with the same opinion about the second verse.",
        "Some people shrug at targets, and some need them like a handrail. I have met both kinds on one stage, and "
        "you could only tell them apart by who looked at the clock during the solo.",
        "In the rehearsal room they clapped for # with one hand, because the other one was holding a cable. I have "
        "heard stadiums that meant it less.",
        "The mother of a drummer sent a cake with the name of # on it, spelled almost correctly. Everybody got a "
        "letter. The last one went to the person who had carried the amplifier."},
       {"Tomorrow there is a new line to write, and the old one is crossed out, or carried over, which is what "
        "lists are for. Nobody has ever reached the end of one, and I wouldn't trust the music of anybody who had.",
        "So it goes on, one town at a time. The next thing always looks too large from where you stand. Then you "
        "are right in the middle of it, it is dark, and you are looking for the light switch like everybody else.",
        "If there is a lesson in it, I missed it, because I was watching the road. But somebody was singing on the "
        "back seat, and it wasn't for anybody, and that has always been a good sign.",
        "I asked what comes after that, and got the look that drummers give you when you ask how long the song is. "
        "It is over when it is over. Then they count to four and begin the next one.",
        "I didn't ask # what comes next on the list. One doesn't. You look at the road, you offer the last "
        "peppermint, and if somebody wants to talk, there are still two hours until the border.",
        "The line is crossed out, and tomorrow # will find that the others have moved up by one. That is the "
        "trouble with lists. It is also the whole use of them."}}},
     {{{"You write it down, you lose the paper, and you do it anyway", "a guitarist who still has the pencil"},
       {"I keep all my plans in one shoe", "a drummer, holding the other one"},
       {"Ask me again when we have parked", "somebody at the wheel"},
       {"There's always a next one, and it's always uphill", "a trumpet player with a bicycle"},
       {"We would have had the cake either way", "the person who sells the shirts"}}}},
    {"artist",
     {{{"I was there for a good many first songs, mostly by accident, because I had come for the second band. You "
        "never know it at the time. You only remember the carpet, and that somebody behind you stopped talking.",
        "A first single is a strange animal. It has been sung in kitchens and stairwells for a year, everybody at "
        "home knows it by heart, and then it is let out and has to pretend that it was born this morning.",
        "The door of this business is narrow and badly lit, and people come through it every week with a guitar "
        "case, a cousin who drives, and the look of somebody who has been told to wait here.",
        "There is a day on which a name stops being a name on a doorbell and becomes a name on a poster. The first "
        "time it is usually spelled wrong. I have kept a few of those posters, and they aren't for sale.",
        "Everybody who ever stood on a stage once stood next to one, holding somebody else's coat. I always "
        "look at the people with the coats. Every now and then one of them puts the coat down.",
        "The poster hung between a lost cat and a used washing machine, and it was the only one of the three "
        "with a spelling mistake. I went because of the mistake. I stayed until they switched on the lights.",
        "It takes about nine minutes to carry everything in, and a good deal longer to believe that it's "
        "really your name on the door. I have seen people photograph that door. I have held the lamp for them.",
        "Somewhere a telephone rang, and a mother was told before the manager was. That is the right order. I "
        "have known careers in which it was the other way round, and they were shorter."},
       {"The older ones have listened, of course, even if they say that they were only looking for a parking "
        "space. One asked who had played the drums. Another asked to hear it once more, to be certain of the "
        "dislike.",
        "In the rehearsal rooms they are kind about it, in the way of people who have all been new. Somebody left "
        "a box of strings at the door without a card. Somebody else left advice, and later came back for it.",
        "So far there are a handful of listeners, and they behave like people who have found a path through the "
        "park. They don't want everybody to use it, and they tell everybody.",
        "The first reviews come from the family, and they are mixed. An aunt found it a little loud. A grandfather "
        "asked for the words on paper, read them twice, and has been wearing the good hat ever since.",
        "The man at the mixing desk, who says nothing about anybody, said that the cables had been rolled up "
        "properly. From him that is a review, and a very good one.",
        "At work they have hung the poster next to the coffee machine. One colleague asked for a signature, "
        "and another one asked whether the shift on Saturday is still covered.",
        "A handful of strangers knew the words, which is a peculiar thing to see for the first time. You look "
        "round to find out whom they're singing to. Then you understand, and forget the next line."},
       {"Most first songs are followed by a second one, and that is where it gets difficult, because nobody had a "
        "whole year to sing it in the kitchen. I will listen to it in the van, where everything has to prove "
        "itself.",
        "It may come to nothing. It may also be the one that we will all claim to have heard first, and I would "
        "like it noted that I was in the room, by the door, holding somebody's tambourine.",
        "Somebody should tell newcomers about the food on the road, the beds on the road, and the road. Nobody "
        "does, because then nobody would come, and all music would be made by people who own a sofa.",
        "Remember the name, or write it on your hand. Hands get washed, I know. But I still have one telephone "
        "number from such a night, and the people who answered it played for thirty years.",
        "From now on there will be advice, and most of it will be about shoes. The advice about shoes is good. "
        "As for the rest, I would keep the windows open, and the day job for a while.",
        "I bought a shirt, in the only size that was left. It doesn't fit, and it never will. But in a few "
        "years I'll wear it to the stadium, and everybody who knows will nod.",
        "The van is borrowed, the strings are new, and the first town doesn't know yet that it's the first. "
        "I'd give my good jacket to be on that back seat, between the amplifier and the sandwiches."}}},
     {{{"I lent out a cable, and I would like to be in the film", "the owner of a music shop"},
       {"I taught the scales, and the rest came in through the window", "a singing teacher"},
       {"I've seen beginners, and I've seen somebody begin", "a doorman who has heard them all"},
       {"The name was too long for our poster, so we got a longer poster", "the owner of a cellar club"},
       {"We moved the pool table for it, and it never came back", "the landlord of a corner pub"},
       {"I asked for silence, and for once I got it", "somebody's flatmate"},
       {"That's the one who always returned the keys", "the caretaker of the rehearsal rooms"},
       {"I was the audience, and I've told everybody", "a man with one ticket"}}}},
    {"farewell",
     {{{"I have a drawer with ticket stubs, and there is a whole corner in it that won't get any fuller. I "
        "found out on the road, from the radio. I drove on for a while, and then I stopped and listened to the "
        "end.",
        "Nobody leaves a stage all at once. First you leave the loud songs to the others, then you sit down for "
        "the slow ones, and one evening you fold your own chair and carry it out yourself.",
        "There was a last evening, and like most last evenings it didn't say so. Somebody signed a shirt, "
        "somebody looked for a scarf, and the lights went out in the usual order."},
       {"The crew has kept the place in the van free. Nobody has said anything about it. They put the good "
        "blanket there, and when somebody new gets in, they say that the seat is broken.",
        "Younger bands have begun to play the old songs, a little too fast, as a thank you. In the third row "
        "somebody sang along who knew all the words from before, and knew where to breathe.",
        "I rang a few people who had shared a stage with that name. All of them told me something funny, and "
        "all of them needed a moment afterwards, to look for something in the kitchen."},
       {"There will be a garden, I'm told, and a dog, and a guitar that stands in the hall for no reason at "
        "all. I give it two years. I would be glad about either outcome.",
        "The songs stay, that's the good thing about songs. You can put one on tonight while you do the dishes. "
        "Nobody has to get on a bus for it any more.",
        "Thank you for the noise. Somebody should say it, so I'm saying it, from the back, by the door, where I "
        "always stood. The sound was good there, and the floor didn't stick."}}},
     {{{"I'll miss the sound checks, they were my private concerts", "an usher of many years"},
       {"Somebody has to turn off the amplifier, and it hums so nicely", "a roadie at the very end"},
       {"The stage was swept when I came, and I'm the one who sweeps", "a stagehand with a broom"}}}},
    {"film",
     {{{"I have spent half my life behind stages, and I still jump when a face gets four metres high. This time "
        "it was the face of #, and for a while nobody in the room could have said where the exits were.",
        "The cinema by the station has a carpet that remembers everything. I sat at the end of row nine, where "
        "there is room for the knees, and when \"#\" began, somebody behind me stopped unwrapping a sweet.",
        "Films are a strange business. Two hundred people stand around in the rain for months, somebody holds "
        "an umbrella over a lamp, and in the end it is about a look through a window.",
        "There was a queue, and it was a good one. Somebody had brought a flask, somebody knew how it ends, and "
        "everybody else had asked them to stand a little further back.",
        "Before the film there was a short one about insurance, and nobody laughed. Then it got dark in the "
        "proper way, and two hundred people breathed in at the same time."},
       {"Afterwards they stood outside and talked about # as if they had shared a flat. One of them did the "
        "voice. Another one did the walk, as far as the bus stop, and then had to come back for his umbrella.",
        "The woman who sells the tickets has seen it from the side, through the curtain, four times. She says "
        "that from there one can tell who means it.",
        "Not everybody was convinced. A man in the second row would have liked more horses. There had been no "
        "horses, and he admitted that this made it difficult.",
        "In the foyer two people couldn't agree on what the last look had meant. They went in again for the "
        "next showing. When I left, they had reached the part with the stairs."},
       {"I don't know whether \"#\" will be remembered. I know that the lights came on and nobody moved, and "
        "that the first one who did said sorry.",
        "Go on a weekday, if you can, and sit a little too close. And stay for the names at the end. Each of "
        "them carried something heavy up a stair.",
        "What comes next for #? Another trailer, another coat that has to be given back, and at four in the "
        "morning somebody who knocks and says that it's time. It's a tour, only without the encore.",
        "It will run for some weeks, then in smaller rooms, and one day on a Sunday afternoon with the curtains "
        "drawn. That is the best life that a film can have."}}},
     {{{"I sold the popcorn and forgot to eat any", "somebody from the kiosk"},
       {"I was in it, but I was the crowd", "a man on the left"},
       {"My glasses were wet, and it wasn't the rain", "a projectionist near retirement"},
       {"I came in for the heating and stayed for the story", "a man with a shopping bag"}}}},
    {"band",
     {{{"A band is a handful of people who agreed on something once, late at night, and have been trying to "
        "remember what it was. On good days it comes back to all of them at the same time, usually in the second "
        "chorus.",
        "I have spent more time in other people's bands than with my own family, and the two are run in much the "
        "same way. There is a seat that nobody else may sit on, and everybody knows who finished the cheese.",
        "Put a few grown people into a van, drive them through six towns, and something will happen. Sometimes it "
        "is a song, and sometimes it is a silence that lasts until the next petrol station.",
        "What goes on in a rehearsal room stays there, except that the walls are made of egg boxes, and next door "
        "there is a band as well. By supper the whole building knew, and had taken sides by instrument."},
       {"A few fans have gathered in front of the rehearsal room, where they discuss it in low voices, like "
        "relatives. One of them had brought a flask of tea. It went round, it came back empty, and nobody had won.",
        "The crew takes it calmly. They have seen bands fall out over a tambourine and make up over a sandwich, "
        "and they have learned not to pack the cables away before the sandwich.",
        "Other bands were kind about it, as they are when it isn't their turn. Two sent greetings, one offered a "
        "spare drummer, and one only wanted to know when the rehearsal room is free.",
        "Everybody who has ever played with others nodded when they read it. You can leave an office behind. A "
        "band stays in your left hand, and the hand twitches whenever somebody counts to four."},
       {"There is a rehearsal on Tuesday. That is all that anybody would tell me, and it is more than it sounds "
        "like, because in all these years I have never seen anything end that still had a Tuesday.",
        "The van stands outside with a full tank. I have learned to look at the tank, and not at the faces. Nobody "
        "fills it for people who aren't going anywhere.",
        "Somebody will write a song about it, and somebody else will want a third of the money. After that "
        "everything will be as it was before, only with one more song.",
        "I hope they eat something first. Half of music history would have gone differently if somebody had put "
        "bread on the table and said that the rest could wait."}}},
     {{{"They stopped talking in the third verse, and it was the best take", "a studio assistant"},
       {"I've been in it for years, and I still don't know who has the key", "a guitarist on a doorstep"},
       {"It's like a family, only with more cables", "a roadie who has had several"},
       {"We don't fight, we rehearse very loudly", "a drummer with one stick"}}}},
    {"tour",
     {{{"The road has a sound of its own, a low one, and after some years you hear it at home as well, whenever "
        "the fridge is running. Whoever has been out there knows it, and either smiles or goes to bed.",
        "Touring is mostly waiting. You wait for the doors, for the sound and for the person with the key, and in "
        "between there is an hour or two for which all of it is done, and which nobody remembers in order.",
        "I once slept under a mixing desk between two towns that began with the same letter, and woke up in "
        "neither. So I read such news with respect, and with a pain in the lower back.",
        "Every tour begins at a kitchen table, with a map and somebody who puts a finger on two towns and says "
        "that it can be done in a day. It can't. It is done in a day all the same, every time."},
       {"The people who carry the cases had heard it first, as always. They asked whether there is a lift. A hall "
        "may be as beautiful as it likes and have its name in gold, and they will still ask about the lift.",
        "Fans plan such things like a removal. There are lists of who drives, who brings the blanket and who wakes "
        "the others, and in every group one person is only there for the chips at the station.",
        "Drivers have their own view of it. To them a tour is a string of car parks, some with a tree. They can "
        "name you the best one in each country, and they lower their voices when they do.",
        "Back home somebody feeds the fish, somebody takes in the letters, and somebody leaves a light on in the "
        "hall. They are never on the poster. I have always thought that there should be a second poster."},
       {"After the last night there comes a morning on which nobody knocks at the door and says what time it is. "
        "People have been known to wait for it, dressed, with their shoes on.",
        "Somewhere a hall is being swept for the next one. The chairs are put out, the chairs are taken away "
        "again, and somebody tests the microphone with the only two numbers that a microphone has ever heard.",
        "How it goes on depends on the weather in the van, which is to say, on the snacks. I have seen whole weeks "
        "saved by a melon. I have also seen what happens without one.",
        "Keep the ticket, if you have one. It will be worth nothing, and ten years from now it will fall out of a "
        "book, and you will sit down on the floor and be late for work."}}},
     {{{"I know every town by its sockets", "a lighting technician"},
       {"Home is wherever the van won't start", "a driver with a flask of coffee"},
       {"I packed for a week, and that was two years ago", "a pianist with one suitcase"},
       {"The last row sings the loudest, I've stood there with a broom", "the caretaker of a concert hall"}}}},
    {"era",
     {{{"Times don't change overnight. They change on a Wednesday afternoon, while you are untangling a cable, and "
        "when you look up, the shop across the road sells something else.",
        "When I started, somebody told me that it had all been better before. Since then I have met the people "
        "from before, and they had been told the same thing, in a worse van.",
        "Whole kinds of music come and go like the sea, and the people on the beach move their towels. Some do it "
        "early and look clever. Some stay where they are, get wet, and have the better stories.",
        "You can tell an era by what is left in the van when it is over. I have found cassettes there, a flute, a "
        "glove without fingers, and a sandwich that I would rather not date."},
       {"The ones who were early are already a little tired of it, and the ones who are late are very happy. I "
        "find that fair. Somebody has to dance while the others sit down.",
        "In the studios they go along with it, because they have to. One machine is carried down to the cellar and "
        "another one is carried up, and the people who carry them meet in the corridor and let each other pass.",
        "There are people who have bought the jacket, and people who have found their old one and had it let out. "
        "They nod at each other in the street, each of them certain of being the original.",
        "My letters are divided. One half wants the old days back, and the other half wants to know what they were "
        "like. I have begun to answer the first half with the address of the second."},
       {"The songs don't mind. A good one will sit through all of it in a drawer, and when somebody opens the "
        "drawer, it begins as if you had only left the room to get the biscuits.",
        "It will pass, and in some years it will come back, a little shorter and with better shoes, and somebody "
        "will explain it to me as if I hadn't been there. I will listen. They usually explain it better.",
        "If you want to know where it leads, don't ask me. Ask the next band on the bill. They are sitting on "
        "their cases behind the hall, they can't quite play it yet, and they have already changed it.",
        "I turned on the radio in the van last night, to hear for myself. There was a song that I didn't know, "
        "made in a way that I don't understand, and I drove twice around the block to hear the end."}}},
     {{{"I've been out of date three times, and back in fashion twice", "somebody in a very good jacket"},
       {"We threw that machine away, and last week we bought it back", "a studio owner with a trolley"},
       {"My father danced to this, and I'm afraid he was right", "a customer in front of a record shop"},
       {"I'll miss it, and I never even liked it", "a sound engineer of the old school"}}}},
    // ---- Billbored counts, and has no favourite
    {"chart",
     {{{"The new chart was weighed this morning, and weighed again by somebody who doesn't trust the first person. "
        "Both came to the same result, and neither of them has a favourite. They were asked twice.",
        "There was a good deal of traffic on the stairs this week. Some songs went up, some came down, and two of "
        "them met on the landing and pretended not to know each other.",
        "Counting took until late, because the upper places lay closer together than usual. For a while we kept "
        "them apart with a ruler. It is a good ruler, and it has been thanked.",
        "The top of the chart is a narrow place with a fine view, and several songs wanted to stand there at once. "
        "We don't push anybody. We only write down who is left.",
        "A chart is what remains when everybody has played what they like and somebody patient has added it all "
        "up. This is the new one. It was added up with care, beside an open window.",
        "When the last box had been counted, \"#\" stood on the top step, alone and a little out of breath. We "
        "counted the box again. It was the same box, and it was still the top step.",
        "The name of # has been written into the first line of our book. The ink needs a night to dry. Until then "
        "somebody sits beside it with a fan, and nobody may sneeze.",
        "One could hear it before one could read it. Somebody in the counting room was humming \"#\", and somebody "
        "else asked for quiet, because nothing had been confirmed yet. Then it was.",
        "There is one chair at the top, and this week it belongs to #. It is a plain wooden chair. We have "
        "measured it, and it is neither higher nor softer than the others. It only has more draught.",
        "Before every count somebody blows the dust off the scales. This time there was none. Too many people "
        "had already been there, to see whether \"#\" was really as heavy as they say.",
        "We count in pairs, so that nobody is alone with the result. When the last column had been added, both "
        "looked up at once, and one of them wrote \"#\" on the top line, very neatly.",
        "The first place was empty for eleven minutes this morning. That is how long it takes to wipe the "
        "board, fetch the ladder and spell #. The ladder has been put away again.",
        "Somebody had to carry the result from the counting room down four flights of stairs. It was carried "
        "at a walk. There is a rule about that, and there is a reason for the rule.",
        "Numbers don't cheer. They stand in their rows and wait to be read out. But when we came to #, one of "
        "the sheets slid off the table, and nobody had touched it.",
        "It was closer than it looks from outside. Between the first place and the second lay about as many "
        "plays as fit into one long car journey. We would like to thank the car."},
       {"Most of it came from plain listening, one play after the other. People played a song, found that it was "
        "over, and did something about it. Every single play is on our list, also the ones at four in the morning.",
        "Radio did much of the lifting. One station played the same song twice within the hour, apologised, and "
        "received letters that asked for a third time. We have counted the letters, too, but separately.",
        "The lists that people make for each other moved more than anything else. There were lists for the road, "
        "for the kitchen and for one particular person, and the same few songs stood on nearly all of them.",
        "Shops sold more copies than they had shelves for. We went to look at one of the boxes. It was an ordinary "
        "box, and it was empty, which is the highest praise that a box can give.",
        "A good part of it was seen before it was heard. People sang along in front of "
        "every mirror, window and camera that they could find, and the chorus went on without them.",
        "In one street all the shops played \"#\" at once, each a few seconds behind the next. Nobody had planned "
        "it. Somebody who sweeps there put down the broom and conducted.",
        "Fans of # have rung to ask whether it is certain. It is certain. They rang again to ask whether we could "
        "say it once more, a little slower, for a friend. We have done this eleven times.",
        "Those who had lost a bet over \"#\" paid in coffee, and our kitchen is well supplied now. One colleague "
        "had put a bicycle on it. The bicycle has changed hands, and both owners are being brave.",
        "We asked at a kiosk, at a laundry and at a driving school. All three knew #, two of them could sing it, "
        "and one of them did. It was the driving school, and it had right of way.",
        "Weddings helped. So did a long weekend, a broken lift, and a bus company whose drivers may choose for "
        "themselves. We have given each of them a column, and the lift has two.",
        "We asked who had played the most music this week. A bakery rang to confess. They start at three in "
        "the morning, there are six of them, and the bread has never been so regular.",
        "Nobody can say where it began. Each town names the next one, and the last one names the first. We "
        "have drawn the circle on our map, and it is a very good circle."},
       {"The full chart stands in our section of that name, in order, with nothing left out. The next one follows "
        "at the end of the week. We are sharpening the pencils now.",
        "All places can be looked up on our chart page, from the first to the last. The last one deserves a visit, "
        "too. At the end of the week everything is counted again.",
        "Who wants to know exactly will find the complete list in the chart section. It holds for one week. Then "
        "the scales are wiped, the window is closed, and nobody speaks until the first figure is in.",
        "Below the top there are many more places, and somebody worked hard for each of them. They are all in the "
        "full chart. The next count begins in a few days, and the coffee has been bought.",
        "The complete chart is final until the end of the week. Complaints are accepted on the stairs. They have "
        "never changed a number, but we read them with interest, and sort them by size.",
        "How long # can stay up there depends on the others, and they have been seen on the stairs in good shoes. "
        "The complete chart stands in its section, and the next count begins in a few days.",
        "Next week \"#\" will be weighed like everything else, without a bonus for having been there before. The "
        "scales don't remember anybody. It is what we like about them.",
        "We have sent # a certificate in a plain envelope, as the rules demand. There is nothing else to win. The "
        "rest of the chart is printed in full, and it would like to be read, too.",
        "Sooner or later \"#\" will come down again, one step at a time, and we will hold the banister. Until then "
        "the light on the top landing stays on. It is a small bulb, and we have a spare one.",
        "The list in full is in the chart section. We recommend reading it from the bottom. One meets more "
        "people that way, and the top is still there when one arrives.",
        "The next result comes when it comes, which is at the end of the week, at noon. Until then nothing is "
        "certain but the past, and that we have in folders."}}},
     {{{"I took the stairs, so that I could say I had climbed with it", "a singer who had seen the list"},
       {"We added it up by hand, and the hand is still warm", "one of the people who count"},
       {"I have no favourite, but I do have a spare copy at home", "a shop assistant between two boxes"},
       {"It went up while I was looking for my glasses", "a retired chart clerk"},
       {"The whole night shift hums it, and nobody admits who began", "a porter with a small radio"},
       {"I bought it twice, because the first one was a present", "a customer with two bags"},
       {"I counted slowly, to make it last", "the youngest person in the counting room"},
       {"My dentist hums it, and I can't join in", "a patient from the third floor"},
       {"We ran out of pencils on the second day", "somebody in a counting room full of shavings"},
       {"It was playing when I came home, and I live alone", "a listener with a new lock"},
       {"I held the ladder", "a colleague of the person who changes the numbers"},
       {"I was asked to check it, so I danced to it", "an auditor from the second floor"},
       {"The ladder is back where it belongs, for now", "the caretaker of our building"},
       {"I only know the chorus, but I know it very well", "a driver at the lights"},
       {"We had to sharpen the eraser", "a trainee with grey fingers"}}}},
    {"award",
     {{{"We have counted the envelopes, the categories and the steps up to the stage. There are more steps than "
        "one thinks. Every year somebody takes the last one for the floor.",
        "The names were read out in alphabetical order, which is the only order that has never offended anybody. "
        "After each of them there was a short silence, and in each silence somebody did some arithmetic.",
        "An award weighs about as much as a bag of flour. We have tried both on the same scales. The difference is "
        "that people stay up all night for one of them, and then ring their parents.",
        "Juries, fans and plain figures each have their own opinion of a year in music, and now and then they "
        "agree. The good clothes had been pressed in either case.",
        "The envelopes are sealed by somebody who can keep a secret, and opened by somebody who can't. Between "
        "the two of them lie eleven steps and a very slippery floor. We have measured the floor.",
        "We keep a list of everybody who has ever been thanked from a stage. Mothers lead by a wide margin, "
        "followed by the label, a dog, and the inventor of the folding chair. The list is growing.",
        "Such things take a hall, a carpet, and somebody who knows where the carpet ends. The result was read "
        "out at a normal speed, and it was heard at several others.",
        "The figures came to us on a card with a gold edge. We copied them onto plain paper, checked them "
        "twice, and found that they were just as good without the gold."},
       {"The news was taken in all known ways. Some hugged, some read the list again from the bottom, and one "
        "person thanked the caterers, who weren't up for anything and were visibly moved.",
        "Those who are named say that it is an honour. Those who aren't say that only the music matters. Both are "
        "right, and both had practised the sentence in front of a mirror.",
        "Congratulations arrived by the box, and we were allowed to put them on the scales. The heaviest one came "
        "from a former music teacher. It was a single page, but there was a pressed flower in it, and a "
        "correction.",
        "From the last row winning and losing look alike, we heard from somebody who has sat there for years. The "
        "clapping is the same. Only the way home is of a different length.",
        "Two who were up for the same thing shared a taxi home, and a bag of chips. We know it from the "
        "driver. He says that it was the best speech of the evening.",
        "At home the neighbours had stayed awake and left the light on in the stairwell. Somebody had baked "
        "for either case. It was the same cake, and it only needed a different word on top."},
       {"All names stand in our awards section, with the winners as soon as there are any. We have left room "
        "beside each of them. It is the same room for everybody, to the millimetre.",
        "The next ceremony is already being planned. Somebody is looking for a larger hall and somebody for "
        "shorter speeches, and one of the two is known to have no chance.",
        "From here on the songs go back to work. A prize can't sing, and a song without one doesn't know the "
        "difference. That is the part that we have never managed to put into a table.",
        "What stays is a line in the books, and we keep the books. They are dry and heavy, and the shelf is a "
        "strong one. Anybody may come up the stairs and look for their own name.",
        "Next year all of it begins again at nought, for everybody. We find that comforting. We have already "
        "ruled the lines, and the first column is as white as a tablecloth.",
        "A trophy has to be dusted about once a month. We mention it because nobody ever does. It takes a soft "
        "cloth, a little patience, and a shelf that was meant for something else."}}},
     {{{"I had a speech for either case, and read out my shopping list", "a guest in the fourth row"},
       {"You practise the face at home, and then it makes its own", "somebody who has lost before"},
       {"They're heavier than they look, and I only polish them", "an engraver with clean gloves"},
       {"We clapped for everybody, it was that kind of row", "an usher on the upper balcony"},
       {"I clapped so hard that I lost a button", "somebody from the third row"},
       {"Somebody has to lose, and I know where the buffet is", "a songwriter with a plate"},
       {"My speech was for my mother, and she was on the phone", "a winner of some years ago"},
       {"The carpet is rented, the tears are real", "the man who rolls up the carpet"}}}},
    {"world",
     {{{"The charts of the other countries came in overnight, in many languages and two sizes of paper. We laid "
        "them side by side on the long table. Then we fetched the other table.",
        "Every country counts its songs in its own way. One rounds up, one rounds down, and one sends the figures "
        "with a short greeting. When all of it had been added, this was the line that we underlined.",
        "Our foreign desk consists of a map, a telephone and a colleague who is always awake. This week the "
        "telephone rang before the map had been unrolled, and the colleague wrote down what you have just read.",
        "Songs need no passport, but they are counted at every border all the same. The new figures have arrived. "
        "They were checked, stamped, and checked again by the person with the other stamp.",
        "On our map there is a new pin with the name of #. Pins are only given out against a signature. This one "
        "was signed for in the middle of the night, by the colleague who is always awake.",
        "The name of # reached us on a sheet that had been folded for another kind of envelope. We flattened it "
        "under the dictionary. Everything was there, in clean columns, and the stamp showed a bird.",
        "Somewhere far from our stairs a clerk wrote down the name of #, spelled it correctly and went to lunch. "
        "It is a small moment. We have it in writing, in two copies.",
        "For the count abroad we rely on people whom we have never met. They have sent us the name of #, and with "
        "it a jar of plums. The plums have been entered under other income."},
       {"It began with the stations there. A morning programme played the song between the traffic and the news, "
        "the local services moved it to their first page, and by lunch people were asking for it by humming.",
        "First one person sent it to a friend, with a single word. The friend sent it to everybody. From then on "
        "it travelled alone, and people now discuss it in languages that it doesn't speak.",
        "It was won on the road. There were small halls, then larger ones, and evenings on which a stage was "
        "shared with somebody whom the town already loved. Each time a few more people hummed on the way home.",
        "The radio there plays by a strict plan, and in each station somebody adds up the minutes at night. "
        "Every one of them is fought for. This song got its minutes, and nobody has asked for them back.",
        "A hotel porter there knows all the words and sings them to every guest who might know #. The guests are "
        "moved. They would also like their key.",
        "The buses there have radios, and the drivers have opinions. One of them stood at a green light until the "
        "song was over. Nobody hooted, and at the next stop three passengers asked how # is spelled.",
        "It isn't quite clear how one pronounces # over there. We have heard three ways, all of them with love. A "
        "language school has offered a course, and the course is full.",
        "Letters for # have begun to arrive at our office, with stamps that none of us had seen before. We pass "
        "them on. The stamps go to the youngest colleague, who had asked very politely."},
       {"Several labels have asked us for the figures, all of them by chance, and all on the same afternoon. We "
        "gave each of them the same sheet. Each of them folded it very small and left by the back stairs.",
        "The countries next door usually listen over the fence for a while before they decide. Their figures come "
        "at the end of the week, and we have already drawn the columns.",
        "Whether it lasts is another question. Getting onto a chart is one flight of stairs, and staying there is "
        "the rest of the building. We will count again, and say nothing until then.",
        "What it means will be decided by people who haven't heard the song yet, and there are a great many of "
        "them. Some will hear it tonight, in a taxi, in a town where they only wanted to change trains.",
        "If # should ever stand at the station there, somebody will be waiting with a sign. We know it because "
        "they have asked us for the spelling. We answered in block letters.",
        "The pin with the name of # can stay where it is until the next count. There is room around it. The map is "
        "large, and we have ordered a second box of pins.",
        "Figures from far away arrive slowly, and then all at once. We have put one more chair at the long table, "
        "in case the name of # turns up on several sheets. It would be a first for the chair.",
        "Whoever wants to hear what they hear there has to turn the dial a little further than usual. Behind the "
        "noise there is a station, and behind its weather report, with some luck, one finds #."}}},
     {{{"I don't know the words, so I sing the trumpet", "a taxi driver between two airports"},
       {"We played it once by mistake, and then not by mistake", "the voice of a morning programme"},
       {"I asked for a map, and somebody handed me a louder radio", "a colleague at our foreign desk"},
       {"My customers hum it wrong, and I like the wrong one better", "a baker near the border"},
       {"We dance to it first and translate it later", "a waiter in a border town"},
       {"It came over the mountains, like most good things", "a shepherd with a small radio"},
       {"I learned the language from it, and I'm rarely understood", "a student on a night train"},
       {"Nobody here can spell it, and everybody can whistle it", "a postman on an island"},
       {"My grandmother has the poster, and she is very strict", "a student in a harbour town"},
       {"We have our own music, and now we have this as well", "the leader of a village band"}}}},
    // ---- Pitchfolk listens with closed eyes
    {"release",
     {{{"Some news arrives like a guest who is early. One opens the door with a towel in one hand, and there it "
        "stands, polite, complete, and carrying flowers for which there is no vase.",
        "It has the air of something that was finished long ago and only waited for the room to be quiet. Like a "
        "chair. Like a very good chair, in a house where everybody stands.",
        "We took it in with closed eyes, as we do. The first impression was of wood. The second was of somebody in "
        "the next room who has decided to tell the truth, and is looking for the lamp.",
        "It is small on the outside and has more rooms than one expects. In the third one we had to sit down for a "
        "moment. Nobody hurried us, and the floor was warm.",
        "\"#\" begins before one is ready for it, like a conversation in a lift. By the second floor one has taken "
        "sides. By the fourth one would like the lift to get stuck.",
        "One recognises # by the way the silence is arranged. There is a little of it at the front, a little at "
        "the back, and in the middle a piece on which somebody has clearly been sitting.",
        "We put on \"#\" in an empty room, so as not to influence anybody. When we came back, the room seemed "
        "fuller, and one chair had turned towards the window. We can't explain the chair.",
        "One could take it for an old cupboard that # painted in a new colour. We opened it. There are "
        "stairs inside, a light further down, and somebody had left the kettle on.",
        "We had set a place for \"#\", with a knife, a fork and low expectations. It moved the fork a little "
        "to the left. Since then the whole table has looked different.",
        "There is a kind of silence that only comes when a song has just ended, and \"#\" leaves a great deal "
        "of it. We have collected some in a jar. In the evening the jar fogs up.",
        "One doesn't listen to \"#\" so much as live next door to it. One hears steps, a window, something "
        "being moved with care. Later one notices that one has been waiting for the steps.",
        "# came in, looked at the sofa, and took the stool. That is roughly how \"#\" sounds. We have been "
        "thinking about the stool ever since, and about all the sofas on which we have sat without a thought.",
        "Our record player is old and has seen a lot. After \"#\" it went on turning for a while, without "
        "being asked. We let it. One shouldn't disturb anybody who is thinking.",
        "It smells of rain and of fresh paint, as far as a song can. We went through \"#\" with outstretched "
        "hands, and in three places we touched something that was still wet.",
        "Nobody here wanted to be the first to speak after \"#\". In the end it was the radiator. It said what "
        "all of us had been thinking, only a little more warmly.",
        "If \"#\" were a staircase, it would have one step more than one expects, at the very top, in the "
        "dark. One puts down a foot, and for a moment one is nowhere at all. We liked it there.",
        "We know a good deal about curtains, and \"#\" is a curtain that somebody has drawn back by the width "
        "of a hand. It isn't much light. But it falls on exactly the right things.",
        "Some songs want to be let in, and some only want to have been at the door. With \"#\" we weren't "
        "sure. We opened, and there was nobody there, and the mat was warm.",
        "Somebody has moved the furniture in the songs of #. It is all still there, but one bumps into it, and "
        "says sorry, and means it. In the middle stands \"#\", and it is a lamp.",
        "Before \"#\" begins there is a breath, and in that breath one can hear a whole kitchen. We played it "
        "eleven times. There are two cups in the kitchen, and one of them is chipped."},
       {"Opinions formed quickly and then got stuck, like a piano on the wrong staircase. Those who love it can't "
        "say why. Those who don't have brought notes.",
        "Our office is divided by a bookshelf, and since this morning also by this. On one side there was humming. "
        "On the other side there was a silence that had clearly been rehearsed.",
        "People describe it to each other with their hands. They show something round, then something that goes "
        "down a few steps, and then they put their hands in their pockets and say that one has to be there.",
        "There are those who want more of it, those who want less, and a quiet third group that wants exactly this "
        "much. The third group nodded, put its cups together, and left without closing the door.",
        "Those who have known # for years say that it had to come to this, and those who haven't behave as if they "
        "had. They stand around the same table, and nobody touches the last biscuit.",
        "\"#\" has divided two friends of the house who live together. One of them plays it in the kitchen and the "
        "other one in the bath, and they meet in the corridor, where it can be heard from both sides.",
        "A colleague carried \"#\" through the building like a cake, and everybody had to say something. Most of "
        "them said the truth. One asked for the recipe, and one for a smaller piece.",
        "We asked three people about #. The first one spoke of light, the second one of bread, and the third one "
        "had taken off both shoes and couldn't be reached.",
        "The younger half of the office likes it because it is new, and the older half because it isn't. For "
        "the sake of peace we have agreed on a word that nobody understands.",
        "Somebody wept, somebody else was only peeling an onion, and by the end neither of them could have "
        "said which was which. The stew was excellent.",
        "A subscriber has returned \"#\" and, an hour later, asked for it back. We have seen this before. It "
        "is usually the beginning of something that lasts.",
        "The people next door have complained that our office was too quiet. They had got used to \"#\" by "
        "lunchtime, and wanted to know how it goes on.",
        "Two critics who haven't agreed since they met agree on this one. They are both embarrassed about it, "
        "and have started to disagree about the weather instead.",
        "We have seen people play \"#\" to their plants, to their parents and to a plumber. The plants are "
        "doing well. The plumber stayed until six and wouldn't take any money.",
        "There has been a letter from somebody who doesn't like #, and it is four pages long. Nobody writes "
        "four pages about something that leaves them cold. We answered with a single nod."},
       {"What becomes of it will be decided by time, which has terrible manners and excellent taste. We have put "
        "it near the window. We will look at it again when the light has moved.",
        "It will need a few evenings. Some things only unfold once one has stopped looking at them, like ferns, "
        "letters, and the kind of table that turns out to have a second table inside.",
        "Nothing more needs to be said, and so there will be a great deal of talk. We suggest a pause, of the "
        "length of one cup of tea. After that everybody may go on being right.",
        "One would like to keep it to oneself, and one would like to tell everybody. We have chosen the second, "
        "with a heavy heart and a slight headache, and are now going to lie down on the floor.",
        "Whether \"#\" will still be standing in ten years can only be tested by waiting. We have the time. We "
        "have also brought cushions, and a thermos flask for the years in the middle.",
        "What # will do next is none of our business, and we think of little else. If it is a door, we will knock. "
        "If it is a wall, we will admire it from a sensible distance.",
        "There will be no verdict today. One doesn't measure a guest who is still in the hall. But we have moved "
        "the good lamp a little closer to \"#\", and it can draw its own conclusions.",
        "Tonight we will play \"#\" once more, with the window open, for the neighbours and for the tree. The tree "
        "has never given an opinion. We believe that it is close to one.",
        "We will keep \"#\" in the drawer with the string and the good scissors. One never knows when one will "
        "need it, and then one needs it at once.",
        "Perhaps we are wrong. We have been wrong before, in this very chair, and it was always about the "
        "things that we now can't do without.",
        "In a few weeks somebody will hum it in a queue, and somebody else will turn round. That is how one "
        "recognises such things. Until then we recommend queues.",
        "For now we leave the door ajar and the light in the hall on, for whatever # may bring home next. "
        "There is something in the oven, and it can wait.",
        "That is all that can be said while sitting down. For the rest one would have to get up, walk to the "
        "window, and hold on to the curtain for a moment."}}},
     {{{"I heard it through the wall, and then I moved the wardrobe", "a listener from two floors up"},
       {"It reminds me of a lake, though I've never been to that lake", "a critic on the way out"},
       {"I needed to sit down, and then I needed a different chair", "a visitor to our office"},
       {"It's either very brave or very finished", "a cabinet maker, after some thought"},
       {"I was silent for an hour, and I read the news for a living", "a voice that we knew from somewhere"},
       {"It has a second floor, and I live there now", "a listener who had lost track of time"},
       {"I lent it to my sister, so it's gone", "a subscriber of many years"},
       {"It was stronger than my coffee, and I had paid for the coffee", "a poet at the next table"},
       {"I nodded for a while, and then I understood why", "a visitor in a good coat"},
       {"It's quiet in the places where I'm loud", "a drummer, thinking"},
       {"I would call it round, but I've been wrong about round", "an expert on a borrowed chair"},
       {"My tea got cold, and I think that was the idea", "a reader of our small print"},
       {"I put it on to clean the oven, and the oven can wait", "a neighbour with rubber gloves"},
       {"It knows something, and it isn't telling", "a librarian, almost inaudibly"},
       {"I disliked it so much that I played it again", "a columnist with a headache"},
       {"My chair has never been that quiet", "an editor of many years"},
       {"It ends exactly where I would have been afraid to", "a composer with a cold"},
       {"I hear a door in it, and my wife hears a boat", "a married reader"},
       {"I thought it was over, but it was only breathing", "a guest on our sofa"},
       {"You could put flowers in it", "a potter from the ground floor"}}}},
    {"collab",
     {{{"Two voices in one room are never just two voices. There is also the air between them, which has to be "
        "asked, and which in this case seems to have moved a little closer to the piano.",
        "One always wonders who will take the armchair. With some pairs there is only one, and then somebody sits "
        "on the arm of it, and that is where the interesting music comes from.",
        "A joint work is like a dinner at which both hosts cook. There will be too much salt or none at all, two "
        "kinds of dessert, and one moment at which everybody at the table puts down the fork.",
        "They are very different, as a window and a door are different. And yet one is glad when a house has both, "
        "and one notices it most when one of them is open."},
       {"Admirers of the one have begun to listen to the other, with the careful faces of people on a stranger's "
        "sofa. After a while they leaned back. One of them has asked for a cushion.",
        "Friends of both sides had expected an argument and had kept the evening free for it. There was none, or "
        "it was so quiet that it sounded like agreement. They went home early, and a little hurt.",
        "Everybody has begun to guess who brings what. The one, they say, has the patience, and the other has the "
        "lamp. Such guesses say more about the guests than about the hosts, and we wrote all of them down.",
        "In the record shops they discuss under which letter such a thing belongs. One shop is for the first name, "
        "one for the second, and a third has begun to build a shelf, because it believes in things."},
       {"Whether there will be more of it depends on small things, such as who calls first. Great friendships have "
        "ended with two people who each sat beside a telephone. We have sent this sentence to both.",
        "It is too early for a verdict and too late for advice. We will keep a place free at the table, or better "
        "two, since with guests of this kind one never knows whether they come together.",
        "In the end each of them will go home to a room that is as it was, with one more chair in it. That is all "
        "that one can ask of other people, and it is a great deal.",
        "We look forward to the silence behind the last note. With two people it always lasts a little longer, "
        "because each of them is waiting for the other to breathe."}}},
     {{{"They argue like people who have shared an umbrella", "a piano tuner"},
       {"I would invite them both, but I have only the one sofa", "a listener with high standards"},
       {"It's two doors, and somebody has oiled the hinges", "an architect, without being asked"},
       {"I kept hearing a third voice, and it was mine", "an assistant in the control room"}}}},
    // ---- TMZee was nearly there
    {"scandal",
     {{{"We heard it first. We heard it from somebody who had heard it from a parking attendant, and we checked. "
        "It is TRUE that there is a parking attendant. The rest you have just read.",
        "It was a normal evening until it wasn't. Then everybody ran to the window. When we got there, people "
        "stood in THREE rows, and the last row was asking the first row to describe it.",
        "The phones have been ringing since dawn. Ours, theirs, and one in a hedge that belongs to nobody. We "
        "answered ALL of them. The one in the hedge was a wrong number, but very well informed.",
        "This is what we know. Something happened, somebody said something about it, and a door was closed. Was it "
        "slammed? We played the sound to a carpenter. The carpenter calls it FIRM."},
       {"One witness stood across the street. From there it looked small, but important. The witness would do it "
        "again, and has asked us where to stand next time.",
        "Everybody has an opinion. The baker has two. A witness with a dog describes the mood as tense, then "
        "cheerful, then tense. The dog slept through it, and is the only one who looks rested.",
        "Fans are worried, or cross, or both. One of them has been outside since noon with a sign. It is a very "
        "long sign. We read it from left to right, and by the end we agreed with it.",
        "The people next door are being decent about it. They saw nothing, and they told us so in great detail. "
        "One of them drew us a sketch of what wasn't seen."},
       {"We asked for a comment. A kind person came out, said that there was none, and handed round sandwiches. "
        "They were egg. We will stay on this story for as long as it takes.",
        "Will there be a statement? Will there be a second statement about the first one? We have ordered pizza. "
        "The driver knows the way by now, and sends regards to everybody involved.",
        "By next week it will be somebody else. It always is. Until then be nice, drink some water, and if you own "
        "a balcony with a view of that door, we can bring a cake.",
        "Feelings got hurt, and those need rest. So we are leaving everybody alone tonight. There is a noodle "
        "place round the corner. It has a window to the street, and we will sit with our backs to it."}}},
     {{{"I saw the hat, and the rest I can imagine", "somebody on a balcony"},
       {"It was loud, then it was quiet, and then there was pie", "a guest from the second table"},
       {"I looked away, but I have very good ears", "a voice behind a newspaper"},
       {"We all make mistakes, and I've had mine framed", "a passer-by with a warm pretzel"},
       {"I would have stepped in, but my mouth was full", "a waiter near the kitchen door"}}}},
    {"beef",
     {{{"One side said a thing. The other side said a LARGER thing. Somewhere in between there used to be a song, "
        "and nobody remembers how it went. We have asked both sides to hum it.",
        "There are two camps now. We have visited both. Each of them has a leader, a slogan and a SPARE slogan. "
        "They are forty steps apart and have to share a bathroom.",
        "It started small. They tell us that it was about a chair. Then it was about who had seen the chair first. "
        "By midnight it was about RESPECT, and somebody was sitting on the chair.",
        "Words were used. Some of them rhymed. That is how we knew that it was SERIOUS. Nobody looks for a rhyme "
        "at that hour without meaning it, or being paid by the line."},
       {"A witness heard every word through the wall of a dressing room. It was a thick wall. The witness got the "
        "tune, the feeling and, towards the end, what sounded like an order for tea.",
        "The sound engineer stood between them the whole time. Both sides were polite about the volume. They "
        "didn't look at each other, but they looked at the same clock, which is a start.",
        "Friends are being asked to choose. Most have chosen to be out of town. One friend of both has moved into "
        "our office, sleeps under a desk and tells us nothing. We respect that, and have bought a pillow.",
        "We asked a hairdresser who knows both heads. They are good heads, we were told, with a lot going on "
        "inside. Then the hairdresser grew quiet, looked at us, and gave us a trim."},
       {"How does it end? Usually with a hug beside a buffet. We have seen it often. Both reach for the last "
        "shrimp, both let go of it, and two years later they open a restaurant.",
        "There may be an answer. There may be an answer to the answer. We have filled the fridge with dumplings "
        "and put our feet up. To be honest, we would be just as happy with a handshake.",
        "Somebody should lock them into a room with one spoon and a tub of ice cream. It worked for two of our "
        "editors. They make the puzzle page together now, and finish each other's words.",
        "Our advice is free. Call. Say something about the weather. Ask how the family is. Then bring a pie, "
        "because nobody has ever stayed furious with a person who is holding a warm pie."}}},
     {{{"Both of them are right, and both of them owe me money", "a friend of the two"},
       {"I turned the microphones off, and you could still hear it", "a sound engineer in the corridor"},
       {"It's about respect, and a little bit about the parking space", "a source with a sandwich"},
       {"I have both T-shirts and wear one over the other", "a fan who wants peace"},
       {"They should eat something", "everybody's grandmother"}}}},
    {"rival",
     {{{"Two names, one business, no eye contact. Somebody has counted the steps between the two dressing rooms. "
        "Somebody else has put up a SCREEN. Now they count from both sides of it.",
        "They used to greet each other. There are pictures. In the newest one there is only a hand. It is waving, "
        "or it is checking for rain. Our experts have looked at it for NINE hours.",
        "Every great name needs another one that it can't stand next to. The whole town is talking about it, apart "
        "from the only TWO people who could clear it up over the phone.",
        "It came out this morning. By noon it had a name. By three it had a T-shirt, in TWO colours, and both "
        "colours were gone before we had found the right change.",
        "We have put two photos next to each other, and they looked AWAY. We swapped them. They still looked "
        "away. A witness with a doughnut saw all of it.",
        "One of them takes the stairs now, and the other one takes the lift. It took the hotel THREE days to "
        "arrange it. The breakfast room has a curtain.",
        "Their names stood side by side on a guest list. Somebody moved one of them to the next page. Somebody "
        "else moved it BACK. The list is very worn now, and has a coffee ring.",
        "Two fans met at a bus stop, one for each side. They talked for an HOUR. It was mostly about their "
        "feet. We were there with a pretzel, and learned a lot.",
        "Our reporter asked both of them for a comment. One hummed. The other one hummed something ELSE. We "
        "have played it together, and it is rather nice."},
       {"A waiter who has served both says that they always order the same thing. They don't know it. The waiter "
        "has carried this for years, and was glad to put it down.",
        "Fans have drawn a line on the pavement. They stand on either side of it and sing. A passer-by who knew "
        "neither song asked which side has the better snacks, and was told at once.",
        "One witness has seen them meet in a corridor backstage. It was a narrow corridor. Both turned sideways, "
        "both said sorry, and both have denied it ever since.",
        "The people on the radio are in a difficult spot. They play one, then the weather, then the other. The "
        "weather, we hear from a witness in the studio, has never been listened to so closely.",
        "A taxi driver has had both of them on the same day. He says that they left the same tip, and one glove "
        "each. He owns a pair now.",
        "The hairdresser knows more than anybody, and says nothing. We offered cake. She ate the cake, and went "
        "on saying nothing with her mouth full.",
        "The two drummers still go bowling together. They have asked us not to print it. We are printing it "
        "very small, between the peanuts and the weather.",
        "A shop has put their records next to each other, to save room. Since then the customers whisper, and "
        "one of them has left his soup on the counter."},
       {"We wish both of them well. We also wish for a seat in the second row, a bag of nuts, and a lamp that "
        "doesn't flicker. One can want several things at once.",
        "What now? A song, probably. Then another song. In the end we all get two songs out of it, and somebody's "
        "uncle grills something. There are worse ways to spend an argument.",
        "Sooner or later they will be at the same party. The hosts know it. They have put the cheese at one end of "
        "the room and the bread at the other, and now they wait.",
        "It could be over tomorrow. It could be over already, and nobody has told the people with the signs. We "
        "took them some doughnuts, in case it goes on a little.",
        "If you see them in one room, don't run. Stand still, offer nuts, and call us. We can be there before "
        "the second verse.",
        "There is a rumour about a handshake. We have traced it as far as a man with a sandwich, and he had "
        "only been pointing at the mustard.",
        "We will go on watching. Somebody has to, and our chairs are warm by now. If they want to make up, they "
        "should please knock first.",
        "One day they will laugh about it on a sofa, and then sell the sofa. Until then we keep a list, in two "
        "colours, next to the biscuits."}}},
     {{{"They have the same laugh, and nobody dares to tell them", "a make-up artist with a muffin"},
       {"I'm for peace, but I've already paid for the sign", "a fan at the barrier"},
       {"One waved, and the other waved back at somebody else", "a witness with a hot chocolate"},
       {"If they ever hug, I'll need a wider lens", "our photographer, chewing"},
       {"I sat between them, and I only wanted to see the cake", "a guest with some cake"},
       {"They argue in the same key", "a choir teacher with a bagel"},
       {"I sell both T-shirts, and I wear a plain one", "a man with a box and a hot dog"},
       {"My wife is for one, I'm for the other, and the dog is on the stairs", "a neighbour with crisps"}}}},
    // ---- People's Weekly brings a blanket
    {"life",
     {{{"There are weeks that are simply too long, and they happen to people with large names and to people with "
        "small ones. We have put the kettle on. Whoever is reading this may sit down for a minute, too.",
        "Behind every door with a star on it there is a mirror, a cold cup of tea, and somebody who didn't sleep "
        "enough. We try to remember that when we knock. Today we didn't knock.",
        "Life doesn't ask whether it suits. It comes in while the shoes are still wet, sits down at the table and "
        "wants to be looked after. Everybody who has a table knows this.",
        "We heard about it from people who mean well, and they told it quietly. So we will tell it quietly as "
        "well, and leave out whatever nobody needs to know."},
       {"There have been flowers, and a pie with a note on when to take it out of the oven. Nobody had signed the "
        "note. It was the kindest anonymous letter that this street has seen.",
        "Those who are close have come closer. One friend has taken over the telephone, one the shopping, and one "
        "just sits there without talking, which is the hardest of the three.",
        "Readers have written to ask what they can do. It is mostly the usual things. Ask how it is going, wait "
        "for the second answer, and bring the blanket that doesn't scratch.",
        "In the studio they have dimmed the lights and put off the session. The drummer was the first to say that "
        "it didn't matter. Then the drummer went out and bought slippers for everybody."},
       {"We have seen many shelves full of awards in this job, and on nearly all of them a small plant stood at "
        "the back and needed water. One should always begin with the plant. The rest can be dusted later.",
        "We will ask again in a week, softly, and if nobody opens, that is an answer, too. Until then we wish "
        "everybody in that house a dull evening of the very best kind.",
        "Nothing needs to be decided tonight. It is one of the few sentences that nearly always help, and it costs "
        "nothing. We have embroidered it on a cushion, and the cushion is in use.",
        "It gets easier, they say, and then one day one stands at the sink and notices that one has been humming. "
        "We are looking forward to that day with all our hearts."}}},
     {{{"I've left a light on, in case somebody wants company", "a neighbour from the ground floor"},
       {"You don't have to be well to be welcome", "a friend with a spare key"},
       {"We talked about socks for an hour, and it helped", "somebody who had rung just like that"},
       {"I have baked too much again, on purpose", "the woman from the corner bakery"},
       {"Rest is on the schedule, too, I put it there myself", "an assistant with a soft pencil"}}}},
    {"relationship",
     {{{"Love is a private matter with very thin walls. We only know what was said on the doorstep, and we have "
        "made it shorter. The rest belongs to the people who live there.",
        "Two people and a front door, that is where most of our stories begin, and a good many of them end. This "
        "one is somewhere on the way up. We are only holding the light.",
        "Whatever one may think of it, somebody put on a clean shirt for this. Somebody rehearsed a sentence in "
        "the car. We have a great deal of respect for sentences that are rehearsed in cars.",
        "There are happy evenings and there are difficult ones, and from the pavement they look the same, with one "
        "lamp and two shadows. We stood there for a moment. Then we went home to our own lamps."},
       {"The families have been told, and all of them said the same thing, which is that they are here. One of the "
        "mothers also wanted to know whether anybody is wearing a scarf.",
        "The friends are behaving well. Nobody is asked to choose a side of the table. There are simply a few more "
        "chairs now, and one of them always has a coat on it.",
        "Our post is full of advice, most of it from people who have been together for forty years and still can't "
        "agree about a window. They all write that it is worth it. They write it in two handwritings.",
        "Those who were there speak of it carefully, the way one carries a full cup. They ask for a little time. "
        "It is the one present that everybody has at home and that nobody thinks of."},
       {"How it goes on is nobody's business, and we will try very hard to remember that. If there should be a "
        "cake at some point, we would like to know about the cake.",
        "There will be another evening, and another. Somebody will do the dishes without being asked. In our "
        "experience that is where good news begins, long before anybody rings us.",
        "Our photographer came home without a picture, and isn't sorry. The curtains were drawn. They were nice "
        "curtains, and at some time two people had stood in a shop and chosen them.",
        "Hearts take their time. They are slower than headlines and a good deal heavier, and nobody should have to "
        "carry one alone. We are thinking of everybody in this story tonight."}}},
     {{{"I'm on everybody's side, and I've brought chairs", "a friend of many years"},
       {"You hope, and you keep the telephone next to the bed", "a mother, and not the only one"},
       {"I waved, I got a wave back, and that was news enough for me", "the woman from the flower stall"},
       {"People should be able to go home without a picture of it", "our own photographer"}}}},
    {"health",
     {{{"Bodies are honest. They say what they need, first quietly and then a little louder, and the wise thing "
        "would be to sit down at the quiet stage. Hardly anybody does. We are no better ourselves.",
        "This is the kind of news that we write with the radio off. It is nobody's fault, and nothing to be "
        "ashamed of. It is a matter for a doctor, and for somebody who comes along and sits there, too.",
        "Whoever stands on a stage looks as if nothing could ever happen there. Then the lights go out, and there "
        "is a person with cold hands, like all of us. We have looked for the thick blanket.",
        "There is a waiting room in every life. It has a clock, and old magazines, some of them ours, and people "
        "who are kinder to each other than outside. That is where this story takes place."},
       {"The news got around, and the answers were the right ones. Take your time. Nobody needs you to be "
        "cheerful. A few people sent tea, and one sent a list of very long films.",
        "Those who have been through something like it were the first to call. They didn't ask many questions. "
        "They said that it gets better, and which of the nurses is the funny one.",
        "At home the telephone has been moved next to the bed, and somebody is learning to make broth. It is the "
        "third attempt. Those who have tasted it call it very nearly broth.",
        "A friend has put a chair in the corridor and reads there, in case anybody needs anything. So far only a "
        "glass of water was wanted. The friend says that it is a very good book."},
       {"The calendar has been emptied, and it turned out that this can be done with one pencil. Everything "
        "important is still there. It has only moved a little to the right.",
        "If you have been putting off an appointment of your own, this would be a good evening to look for the "
        "number. We will do the same. Then we can all be brave on one and the same morning.",
        "Getting better isn't a race, and nobody is holding a watch. We will bring flowers that don't smell too "
        "strongly, leave them at the desk, and go away on tiptoe.",
        "We wish for rest, clean sheets and a window that opens. If we hear anything good, we will pass it on at "
        "once. If we hear nothing, we will take it for sleep."}}},
     {{{"The good cushion is on the sofa, and nobody has to talk", "a friend who came by the first train"},
       {"One looks after the voice and forgets the rest of the house", "a choir leader, very gently"},
       {"It was a good question, and it was asked early", "a doctor on the way to lunch"},
       {"We aren't counting days, we are counting cups of tea", "somebody who had sat up all night"}}}},
    {"wedding",
     {{{"Two people have said yes, and both of them had heard the same question. We read it twice. Then we had to "
        "look for a handkerchief, and found the one from last time.",
        "There was a ring, there was a pocket, and for one long second the one wasn't in the other. Then it was. "
        "One can ask # about that second in forty years, and will get the same look.",
        "We won't say where it was, because we promised. It was a place with a door and a window, the light was "
        "kind, and # had been practising one short word since breakfast."},
       {"The families have exchanged telephone numbers, recipes and a list of songs that may on no account be "
        "played. It is a long list. Both sides had brought the same one.",
        "Friends of # had known it for weeks and said nothing, which is the best present that a friend can wrap. "
        "One of them had to leave the room twice. Another one bought a hat, to be on the safe side.",
        "Our readers have sent advice, and nearly all of it is about who gets which half of the cupboard. We have "
        "put the letters into a box with a ribbon. They can wait until after the first quarrel about the window."},
       {"We wish them many evenings on which nothing happens, and one blanket that is large enough. Everything "
        "else can be bought later, or borrowed from the people downstairs.",
        "There will be pictures one day, if those two want it, and not before. Until then we imagine # at a "
        "kitchen table, next to somebody, reading the same page of the same paper.",
        "For now there is only one thing to do, and that is to be happy for somebody else. It doesn't cost "
        "anything. We did it all afternoon, and the office was noticeably warmer."}}},
     {{{"I only came to bring a chair, and then I cried on it", "a neighbour with a folding chair"},
       {"Of course I knew, nobody washes up like that alone", "a friend from the early days"},
       {"They look at each other as if the other one had the map", "somebody who had sat across from them"}}}},
    {"birth",
     {{{"Somebody very small has arrived and has already turned the nights around. There are ten fingers. They "
        "were counted by several people, one after the other, and all of them came to the same lovely result.",
        "It is quiet in the house of #, the way it is in a house where somebody has just fallen asleep. The "
        "doorbell has been wrapped in a sock. We read the news standing up, and in a whisper."},
       {"Both families are certain that the nose is theirs. It is a very small nose, and there is "
        "enough of it for everybody. An aunt has started to knit and can't be stopped.",
        "In the studio they have put up a sign that tells # to sleep whenever it can be done. The bass player has "
        "learned a lullaby. It has two notes, and both of them are good."},
       {"From now on there is somebody in the family who doesn't care about charts at all, and who only wants to "
        "hear one voice. We can't think of a better audience.",
        "We have sent # a blanket that doesn't scratch and a casserole with instructions. There is no need to "
        "write back. Nobody who has a newborn at home owes anybody a letter."}}},
     {{{"I lent out my finger, and I haven't got it back yet", "an aunt beside the cradle"},
       {"We all whispered the same thing at the same time", "a friend on the landing"}}}},
    {"death",
     {{{"There are headlines that one writes with the hat in one's hand. This is one of them. When the call about "
        "# came, somebody switched off the kettle, and nobody has switched it on again.",
        "We had planned another page for this week. It can wait. Somewhere a coat is still hanging by the door, "
        "and nobody can bring themselves to take it down, and nobody has to."},
       {"There are candles in front of the house of #, and between the candles stands a cup of coffee, the way it "
        "was always ordered. Strangers have come, and make room for each other.",
        "Those who were close have asked for quiet, and for stories. Not for the great ones, they say, everybody "
        "knows those. For the small ones, in which somebody loses a glove."},
       {"What stays is more than fits on a page. We will keep the page free all the same. Whoever wants to can sit "
        "down beside it for a moment and say the name aloud.",
        "Be gentle with each other today, and call somebody whom you had always meant to call. We think that # "
        "would have liked that. The light in our window stays on tonight."}}},
     {{{"One could always ring in the middle of the night", "a friend, after a while"},
       {"I still have a plate to give back", "a neighbour from across the road"}}}},
    // ---- Forbz wears a cardigan
    {"market",
     {{{"The market opened as it always does, with a cough. For an hour nobody wanted to be the first. Then "
        "somebody was the first, and at once everybody had been the second for years.",
        "A price is a feeling that has put on a cardigan. It looks sensible, it has buttons, and underneath it is "
        "as nervous as the rest of us. Today it was seen with the top button open.",
        "There was movement. Some of it was business, and some of it was somebody looking for coffee. By the "
        "afternoon the paper had been sorted into two piles, and the office cat lay on the more interesting one.",
        "Investors are a shy people. They come to the edge of the clearing, look to the left and to the right, and "
        "flee from a rustling sheet of paper. Today there was some rustling."},
       {"In the offices they speak of confidence. It arrived late, took the chair nearest to the door and kept its "
        "coat on. Nobody wanted to mention it, so as not to frighten it.",
        "The analysts are divided into those who saw it coming and those who are honest. The two groups lunch at "
        "separate tables and share one calculator, which has stopped taking sides.",
        "Small savers are calm. They look at the figures once a month, on the way to the paper bin, and do rather "
        "better than people who look every minute. It is a sore point in our trade.",
        "A retired accountant told us that it is all quite simple, and then didn't speak for some time. We sat by "
        "the window together. Outside, the figures went by."},
       {"What happens next is known, but not to us. We recommend a steady hand, a warm drink, and a drawer for the "
        "letters that one doesn't open before breakfast.",
        "The bell will ring again in the morning, and everybody will pretend to have slept. Prices are corrected "
        "every week. Feelings are corrected less often, and that is where the losses come from.",
        "Nobody should buy anything because of this article, and nobody should sell anything, either. Finish your "
        "tea first. And if somebody could lift the cat off the order forms, we would be obliged.",
        "Money can't be hurried. One puts it down somewhere warm, closes the door gently and goes about one's day. "
        "Sometimes it is still there in the evening, and sometimes there are two of them."}}},
     {{{"I sold my worries early, and now they cost twice as much", "a private investor in a scarf"},
       {"It's a correction, and I'm not going to say of what", "an analyst who was already leaving"},
       {"My cat walked across the order form, and it's our best year", "a fund manager, in a low voice"},
       {"I believe in the long run, I just don't want to run", "a broker between two telephones"}}}},
    {"money",
     {{{"Figures have no manners. They come at the end of the month, all at once, and stand in the hall with wet "
        "shoes. One has to let them in. Everybody has had them in the hall at some time.",
        "An account is a quiet thing until it isn't. Then it sends a letter, and the letter is polite, and the "
        "politeness is the worst part. We have read it, and buttoned up our cardigans.",
        "Wealth is a guest that never says how long it will stay. It praises the house, it borrows a book, and one "
        "morning the bed is made, and the key lies on the table.",
        "Our profession has a table for such cases. It has two columns, and we have always found that a third one "
        "is missing, for how a person sleeps. That column decides more than the other two."},
       {"Colleagues have taken it with kindness, and with a quick look at their own statements. It is remarkable "
        "how many desks were tidied that afternoon, and how quietly it was done.",
        "The bank is sorry. It said so in writing, in the smallest letters in which one can be sorry. A clerk had "
        "added by hand that it isn't personal, and had drawn a little flower.",
        "People in the business know how it goes. There are years in which one buys the large piano, and there are "
        "years in which one finds out what it costs to move a large piano.",
        "Strangers have offered advice, and one of them a jar of coins. The jar was returned with thanks. The "
        "stranger counted it at home, and says that there is more in it than before."},
       {"There is a way through such weeks, and it is dull. It takes a pencil, a list and somebody who isn't "
        "afraid of envelopes. Most people come out at the other end with a better pencil.",
        "Fortunes have been lost before, and found again behind something heavier. We are keeping a page free for "
        "the day on which the figures turn round, and we will use the good ink.",
        "Nobody is worth what stands on a sheet of paper. We say this as people who love paper. The sheet will be "
        "filed, the lamp will be switched off, and outside it will be an ordinary evening.",
        "From now on everything gets written down, also the coffee. That is humbling for a week, and after that it "
        "is rather restful. The cat has always considered the income sufficient."}}},
     {{{"I don't open envelopes any more, I have them read to me", "a colleague with a calm voice"},
       {"We have all been there, some of us by taxi", "a treasurer of long standing"},
       {"Half of it was never there, and the other half was a boat", "an adviser with a small umbrella"},
       {"You start with one drawer, and then you do the next drawer", "a bookkeeper who has seen worse"}}}},
}};

} // namespace game::news::texts
