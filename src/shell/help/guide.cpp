/*
 * Supplies the topics of the guide as one constant list, built when guide() is first called. A
 * topic carries its key, its looks and its sections, and a section carries its lines, so a page
 * can be drawn from one entry alone. The keys tie the list to the news: an area there can name the
 * topic that explains it. Unlike the news, the topics aren't filtered by which scenes are defined,
 * so a key that an area names is found even when some of that area's items have been dropped.
 */
#include "shell/help/catalog.h"

namespace game::help::catalog {

namespace accent = ui::page::accent;

// The same three numbers are written out again for the "vudevodoro" area in the news, because this
// constant is visible in this file only. Change both, or the topic and its news area get different
// colours. Being constexpr, it has its value before any code runs, so guide() may be called at any
// time, even while other static objects are still being set up.
constexpr Color ORANGE{1, 0.4, 0.08}; // VudevOdoro's own
// Used as the key of the first topic. That entry ends after its icon, so its sections are an empty
// vector; code that draws topics must not reach for a first section without looking. The name is
// local to this file, so code elsewhere has to know the topic by its place or by the text "new".
// Compare the key as a std::string: two equal literals needn't have the same address.
constexpr const char* NEW = "new";    // a page of its own, without sections

// The list is static because building it copies every text from the initializer into the vector,
// which is worth doing only once. The first call pays for that, and the language makes sure that
// two threads can't build it twice. Later calls only return the reference. Nothing goes in from
// outside: the function knows neither the career nor its year, so the topic about the time before
// 2001 is returned whatever the calendar says. A caller that wants fewer topics has to choose for
// itself.
const std::vector<GuideTopic>& guide() {
    // Neighbouring literals without a comma between them are one line of text. "Your first month"
    // has four literals but three lines, as the first two belong together. A forgotten comma
    // therefore joins two lines without an error, and a piece that continues needs its own space
    // at the end. Fields go by position: the accent can't be left out, because the icon follows
    // it, while a section's dock flag comes last and is given only for "The seven tabs". Keep the
    // keys different from each other, and change a key together with the news areas that use it:
    // "vudevodoro", "sandbox", "charts" and "self".
    static const std::vector<GuideTopic> all = {
        {NEW, "What's new", "VudevOdoro, Sandbox mode, a living genre market and more", accent::pink,
         "images/emoji/star.png"},

        {"start",
         "First steps",
         "From nobody to a first release",
         accent::teal,
         "images/ui/flower.png",
         {{"Your first month",
           {"Open PROJECTS and write a song. Early on, a cheap studio and your own lyrics will do: practice costs "
            "less than a star producer.",
            "Release it as a single. One finished song that people can hear is worth more than ten in the drawer.",
            "Look at the offers on HOME every week. Small jobs pay the rent, and some of them make you known."}},
          {"The seven tabs",
           {"HOME moves time and shows your week. MUSIC holds what you have released, PROJECTS what you are "
            "making.",
            "MONEY is for jobs, shops and labels. INTERNET leads to the charts and to your phone.",
            "OPTIONS has the settings of this career, and the heart is for the people in your life."},
           true},
          {"Good habits",
           {"Keep some cash for bad weeks. Cars and houses cost money every week, not only when you buy them.",
            "Train a little each week. Skills raise every song you write from then on."}}}},

        {"week",
         "Time and energy",
         "What a week gives, and takes",
         accent::gold,
         "images/ui/hourglass.png",
         {{"Moving on",
           {"DAY +1 lets one day pass. Nothing is settled until the seventh one is over.",
            "WEEK +1 plays the whole week: streams, sales, charts, bills and news. MONTH +1 plays four of them.",
            "A year has 48 weeks, a month has four."}},
          {"Energy",
           {"You start every week with 100 energy. What you don't use is gone.",
            "Recording, training, promoting and meeting people all take some. A running job takes its share "
            "too."}},
          {"The briefing",
           {"The cards on HOME tell you what can't wait: a contract that runs out, a scandal, an empty account. "
            "Tap one "
            "to get there."}}}},

        {"songs",
         "Writing songs",
         "Lyrics, beats, studios and guests",
         accent::purple,
         "images/ui/mic.png",
         {{"What makes a song good",
           {"Lyrics and production come from you or from people you pay. Compare: a friend with a good pen may "
            "beat an "
            "expensive name.",
            "The studio decides how it sounds in the end. A better room is the safest way to a better song.",
            "There is always some luck in it. Write more than you release, and keep the best."}},
          {"Guests",
           {"Up to three artists can join a song. They bring their listeners along, and they want to be paid.",
            "Big names only answer when you are famous enough. Work often with the same people and it starts to "
            "show."}},
          {"In the drawer",
           {"An unreleased song gets old. Trends move on, so don't wait for years.",
            "Until then you can still improve it, put it on another album or rename it."}}}},

        {"releases",
         "Releasing music",
         "Singles, albums and mixtapes",
         accent::pink,
         "images/ui/release.png",
         {{"Which form",
           {"A single puts one song in front of everybody. An album earns longer, and it sells.",
            "A mixtape earns streams only, but nobody expects perfection from it.",
            "A deluxe edition gives an album a second life.",
            "An artist who likes you may make an album with you: their listeners come along, and so does their "
            "share."}},
          {"Before the day",
           {"PRE-PROMOTION in PROJECTS builds up anticipation, step by step, for energy instead of money. Finish "
            "the steps before you release."}},
          {"After it",
           {"Paid promotion has seven levels. Buy it for songs that are already loved: it multiplies, it doesn't "
            "create.",
            "When a song fades, its page offers another push: playlists, a remix, a lyric video or the radio."}}}},

        {"videos",
         "Music videos",
         "From the idea to the premiere",
         accent::blue,
         "images/ui/video.png",
         {{"The plan",
           {"Concepts and themes suit some genres better than others: the dots tell.",
            "The director decides most. Then come the fit, the place, the people and the production.",
            "Money for the production makes the video better. Money for marketing makes people wait for it."}},
          {"On the set",
           {"Something usually happens. Decide before the week is over, or the first choice counts, with its bill.",
            "The diary in VIDEOS tells how it goes."}},
          {"In front of the audience",
           {"A premiere brings the fans together. A video in the same week as its song helps both.",
            "Every song that is out can also have a lyric video, a live session and, from 2001 on, a short clip a "
            "week."}}}},

        {"charts",
         "Streams and charts",
         "How listeners turn into numbers",
         accent::blue,
         "images/ui/chart.png",
         {{"Who listens",
           {"Fans play everything that is fresh. Casual listeners come for a song, and some of them stay.",
            "Loyalty drifts away when you are silent for too long."}},
          {"The charts",
           {"The Hot 100 ranks songs, the Hot 200 albums, every week anew. You share them with artists who have "
            "careers of their own.",
            "A quiet week can take you higher than a good song in a crowded one. Look who is about to release."}},
          {"Plaques",
           {"Gold is 500,000 units, platinum 1,000,000 and diamond 10,000,000. 150 streams of a single make one "
            "unit."}}}},

        {"fame",
         "Popularity",
         "Fame, heat and reputation",
         accent::gold,
         "images/ui/fame.png",
         {{"Three parts",
           {"Fame is how many people know you. It grows slowly and stays.",
            "Heat is whether they talk about you now. A release, a chart entry or a good post feeds it; silence "
            "cools it.",
            "Reputation is what the industry thinks: strong songs, awards and plaques."}},
          {"What it opens",
           {"Better offers, bigger guests and labels that call you first.",
            "Tap your popularity on HOME to see which part is weak."}}}},

        {"analog",
         "Before 2001",
         "Radio, television and vinyl",
         accent::gray,
         "images/ui/radio.png",
         {{"Another world",
           {"Careers that start before 2001 have no streaming and no social media. Songs live on the radio, on "
            "MuzikTV and in shops.",
            "Tour the stations and get a song into rotation. That is your promotion."}},
          {"Records",
           {"In the RECORD STORE you choose what your next record is pressed on. The first pressing is paid when "
            "it comes out.",
            "Half of those who don't find their format go home without a record.",
            "Vinyl, cassette and CD each have their time."}},
          {"The year 2001",
           {"When the calendar gets there, the internet opens. Your name and your catalogue come with you."}}}},

        {"vudevodoro",
         "VudevOdoro",
         "The underground, from 2007 on",
         ORANGE,
         "images/ui/cloud.png",
         {{"What it is",
           {"An upload platform with up to 400 artists of its own. They post, like, fight and form crews, whether "
            "you look or not.",
            "Some of them break through and turn up in the charts. You may have known them first."}},
          {"Your uploads",
           {"A snippet costs 5 energy, a demo 10 and a freestyle 15. Finished songs go up for 10.",
            "Three uploads a week are fine. With more, the algorithm takes you for spam and trusts you less.",
            "Likes and reposts are noticed. So is a feud."}},
          {"What it brings",
           {"Plays there bring new listeners to all of your music, and help songs that are close to the Hot 100.",
            "From 2015 on, VudevOdoro Pro pays you for every play.",
            "Scouts read along. If you run a label of your own, so should you."}}}},

        {"live",
         "Tours and bands",
         "From the cellar to the stadium",
         accent::teal,
         "images/ui/tour.png",
         {{"Booking",
           {"There are four sizes of tour: regional, national, continental and world. Each asks for more songs, "
            "more listeners and a clean name.",
            "You pay a deposit first. The tickets come back week by week, if people come."}},
          {"On the road", {"Tours make you tired, and tired artists cancel shows. Rest before the next one."}},
          {"In a band",
           {"Two to five people share the work and the money. Each has a role, a temper and an opinion.",
            "Low morale ends bands. Talk, pay and play together, and the songs get better too."}}}},

        {"labels",
         "Labels and distribution",
         "Who sells your music, and keeps some",
         accent::blue,
         "images/ui/deals.png",
         {{"Signing",
           {"A label pays an advance, helps with studios and promotion, and takes its share.",
            "It wants a number of albums and singles within a time. If you don't deliver, you pay a fine: count "
            "the weeks before you sign."}},
          {"On your own",
           {"Without a label, a distributor brings your songs to the streaming services. Cheap ones keep more or "
            "pay later."}},
          {"Your own label",
           {"You can found one: find talent, plan its releases, buy catalogues, and be the person you used to "
            "complain about."}}}},

        {"money",
         "Money",
         "Earning, keeping and losing it",
         accent::teal,
         "images/ui/cash.png",
         {{"In and out",
           {"Each week ends with a list of what came in and what went out. Read it when your cash surprises you.",
            "Cars, houses and staff cost money every week. Add them up before you buy."}},
          {"Investing",
           {"The broker app has shares, funds, bonds and coins. What can double can also halve.",
            "Tips from insiders are real, and so is the judge."}},
          {"In the red",
           {"After four weeks below zero, the bank starts to sell what you own. If you still owe more than twice "
            "what it lends, you are bankrupt, and nobody lends you money for three years."}}}},

        {"people",
         "People",
         "Love, friends and rivals",
         accent::pink,
         "images/ui/love.png",
         {{"Love",
           {"Meet somebody, take your time, and keep your dates. Partners notice when they come last.",
            "It can lead to a home, a wedding and children. Or to a very personal album."}},
          {"Friends",
           {"Every artist you work with remembers how it went. Friends give you a shout-out or introduce you to "
            "others; enemies answer in public."}},
          {"Rivals",
           {"A feud brings attention to both of you. Diss tracks heat it up, time cools it down, and a joint song "
            "ends it."}}}},

        {"self",
         "Skills and health",
         "The instrument is you",
         accent::purple,
         "images/ui/health.png",
         {{"Skills",
           {"Lyrics, flow, voice and production each have three moves to practise. The skill of the week and a "
            "coach make it go faster.",
            "Staying with one move for several weeks pays off."}},
          {"Stress",
           {"Work and trouble at home add up. From 60 on you earn less, at 90 you burn out.",
            "WELLBEING, under STATS, has three ways to calm down. Offers of the week can help too."}},
          {"Scandals",
           {"They happen to the famous. Answer them in WELLBEING within two weeks, or the story grows.",
            "An apology costs a little. A denial or an interview can clear your name, or make it worse."}}}},

        {"law",
         "Side careers and the law",
         "Acting, producing, and crime",
         accent::gray,
         "images/ui/jail.png",
         {{"On screen and at the desk",
           {"Actors need an agent, auditions and patience. Producers work for others and collect royalties for "
            "years.",
            "Both cost something every week, so look after them or leave them."}},
          {"Crime",
           {"It pays quickly and it ends in court. Each job adds heat, and heat brings the police.",
            "In prison, music goes on without you. A hearing can let you out early; an escape can make it much "
            "longer."}}}},

        {"awards",
         "Awards and shows",
         "Nights for the best",
         accent::gold,
         "images/ui/award.png",
         {{"Ceremonies",
           {"Each of them looks at 48 weeks of work. Release too late, and it counts for the next "
            "one.",
            "Nominations come first. A campaign can help, if the songs are worth it."}},
          {"The halftime show",
           {"Once a year one artist plays for everybody. If you are famous enough, it is you."}}}},

        {"sandbox",
         "Sandbox",
         "A career with your own rules",
         accent::purple,
         "images/ui/producer.png",
         {{"How it works",
           {"Choose Sandbox on the screen after the title. These careers stand in the same list as the others, but "
            "each mode opens only its own.",
            "The round gold button on HOME opens the editor: money, energy, popularity, fans, skills and "
            "followers."}},
          {"The genre market", {"Let it live, let it follow history, or freeze it and set every share by hand."}},
          {"What it doesn't do",
           {"Sandbox careers never enter the global leaderboard. Everything else is as real as you want it."}}}},

        {"end",
         "The end, and after",
         "Retiring, dying, starting again",
         accent::gray,
         "images/ui/end.png",
         {{"Retiring",
           {"LEGACY, under STATS, adds up your life's work. Retire there, and your name enters the hall of fame."}},
          {"Dying",
           {"It happens once. Your music doesn't mind: streams rise, and you can go on looking after the "
            "estate."}},
          {"Your saves",
           {"There is room for 13 careers. The game saves by itself after everything you do.",
            "END CAREER in OPTIONS clears a slot for good. Past careers stay listed under History."}}}}};
    // The numbers in these texts are only words; no rule of the game is read from them, so a
    // changed rule needs a changed text. Some are told more than once and must agree. A year of 48
    // weeks with four to the month makes 12 months, and the awards speak of the same 48 weeks. The
    // units for gold, platinum and diamond also stand in questions(), and the 400 artists and the
    // year 2015 also stand in the news. The vector is const and never grows, so a pointer to a
    // topic stays good until the program ends.
    return all;
}

} // namespace game::help::catalog
