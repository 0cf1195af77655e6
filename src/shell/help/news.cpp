/*
 * Tells what is new in this version and in earlier ones, leaving out what this build can't show.
 * An item may name a scene that it needs; told() drops the item when that scene isn't defined,
 * then drops areas and releases that have become empty. areas() and earlier() each keep the full
 * list and a filtered copy, and return the copy. The filtering happens once, on the first call, so
 * the scenes have to be defined before either function is used.
 */
#include "shell/help/catalog.h"

#include "engine/scene.h"

#include <utility>

namespace game::help::catalog {

namespace accent = ui::page::accent;

// Takes the list by value, so it can erase from its own copy while the caller's constant list
// stays whole. What remains keeps its order.
static std::vector<WhatsNewArea> told(std::vector<WhatsNewArea> all) {
    for (WhatsNewArea& area : all)
        std::erase_if(area.items, [](const Change& change) {
            // An item without a need stays in any case. The test for empty comes first, so the
            // engine is asked only about real scene names. In "Charts" only "Hot Videos" has a
            // need: without the scene "unr_vid" the area shows five items instead of six.
            return !change.needs.empty() && !engine::scenes::defined(change.needs);
        });
    // Has to come after the items are filtered, since only then is it known which areas are empty.
    // All six items of the "vudevodoro" area need the scene of that name, so without it the whole
    // area goes, not just its lines. "World" stays with a single item when "tours1" is defined and
    // "world_charts" isn't.
    std::erase_if(all, [](const WhatsNewArea& area) { return area.items.empty(); });
    return all;
}

// The same for whole releases. The type of the argument decides which told() is meant, so the call
// inside goes to the one for areas and not back to this one.
static std::vector<EarlierRelease> told(std::vector<EarlierRelease> all) {
    // Moving the areas out is fine here, because the result is assigned to the same member at
    // once.
    for (EarlierRelease& release : all) release.areas = told(std::move(release.areas));
    // Release 2.4 goes when neither "band" nor "tours1" is defined. Release 2.5 stays in any case,
    // because two of its items need nothing.
    std::erase_if(all, [](const EarlierRelease& release) { return release.areas.empty(); });
    return all;
}

const std::vector<WhatsNewArea>& areas() {
    // The first text of an area is the key of its topic in guide(), or empty when no topic
    // explains it; it has no part in the filtering. The third text of an item is the scene it
    // needs, and an item with two texts leaves that empty. The two are easily confused: "self"
    // links to a topic though none of its items has a need, while "World" has needs but no topic.
    // Misspelling a scene raises no error; the item just never appears.
    static const std::vector<WhatsNewArea> all = {
        {"",
         "Phone",
         "It fits in your pocket",
         accent::gold,
         "images/ui/social.png",
         {{"Feeds of your own", "InstaGraph, X, TicTok and UTube, each with a look of its own."},
          {"Write posts", "With your own words and pictures. The world answers."},
          {"Make it yours", "Moving wallpapers, and apps that stand where you put them."}}},
        {"vudevodoro",
         "VudevOdoro",
         "The underground has an app",
         {1, 0.4, 0.08},
         "images/ui/cloud.png",
         {{"A scene that lives", "Up to 400 bedroom artists upload, like, repost and fight every week.",
           "vudevodoro"},
          {"Your own uploads", "Post snippets, demos, freestyles and finished songs.", "vudevodoro"},
          {"Crews and feuds", "Artists find each other, and fall out in public.", "vudevodoro"},
          {"Breakthroughs", "Who blows up there turns up in the charts, with a history that you know.",
           "vudevodoro"},
          {"Scouting", "Sign them for your own label before the others notice.", "vudevodoro"},
          {"Pro", "From 2015 on, every play pays. A little.", "vudevodoro"}}},
        {"sandbox",
         "Sandbox",
         "Your career, your rules",
         accent::purple,
         "images/ui/producer.png",
         {{"A mode of its own", "Choose it after the title. It never mixes with your honest careers.",
           "sandbox_edit"},
          {"Set the numbers", "Money, energy, popularity, fans, skills and followers, whenever you like.",
           "sandbox_edit"},
          {"Hold your popularity", "Keep it where you want it from week to week.", "sandbox_edit"},
          {"Rule the market", "Let genres live, follow history, or freeze them and set each share.",
           "sandbox_edit"},
          {"Quick values", "From broke to billionaire with one tap.", "sandbox_edit"}}},
        {"",
         "Genre market",
         "What the world listens to",
         accent::teal,
         "images/ui/market.png",
         {{"Shares that move", "Six genres share the listeners, and the split shifts every week."},
          {"Booms and slumps", "Each has a cause, and the news names it."},
          {"Five decades", "From 1970 on, the market starts where music really stood."},
          {"Your genre", "See what the market does to your own songs before you write the next one."},
          {"Leaders", "Which genre ruled which decade, at a glance."}}},
        {"charts",
         "Charts",
         "Neighbours with careers",
         accent::blue,
         "images/ui/chart.png",
         {{"Living artists", "They write albums, take breaks, change their style and retire."},
          {"Newcomers", "New names appear every year."},
          {"Hot Videos", "Music videos have a chart of their own.", "unr_vid"},
          {"Genre charts", "The best of each genre, for songs and for albums."},
          {"History", "Look up how high each of your releases climbed, and how long it stayed."},
          {"Artist pages", "Tap a name in the charts to read about its life and work."}}},
        {"",
         "World",
         "Twelve countries, twelve tastes",
         {0.35, 0.72, 1},
         "images/ui/world.png",
         {{"Pick a home", "Where you come from decides who loves you first.", "world_charts"},
          {"Charts everywhere", "Each country has its own, and there is one for the whole world.", "world_charts"},
          {"Local stars", "Every country has heroes of its own. Good luck.", "world_charts"},
          {"Plaques abroad", "Gold in one country can be a whisper in another.", "world_charts"},
          {"Maps", "See your reach grow on the globe, city by city.", "world_charts"},
          {"Tours that travel", "Play where people listen to you, not where you wish they did.", "tours1"}}},
        {"self",
         "Health",
         "Even stars need sleep",
         accent::gold,
         "images/ui/health.png",
         {{"Stress", "Work and trouble at home add up, and your income feels it."},
          {"Burnout", "At the top of the scale, your body decides for you."},
          {"Three ways out", "Therapy, rehab, or a week with the phone off."},
          {"Scandals", "Apologise, deny, tell your side or stay silent. People remember."},
          {"Checks", "Looking after yourself includes the awkward appointments."}}},
        {"",
         "New look",
         "Everything drawn anew",
         accent::pink,
         "images/ui/look.png",
         {{"Faces", "Build yours from head to chin, in an editor that shows it at once."},
          {"Wardrobe", "Clothes and jewellery that you really wear."},
          {"The studio", "A title that passes through the room where it all happens."},
          {"Soundtrack", "Eighteen tunes from five decades. Choose one under OPTIONS."},
          {"Motion", "Screens move lightly. Switch it off if you like it calm."},
          {"Fourteen languages", "Choose yours in the settings."},
          {"Quicker", "Weeks, lists and charts open at once, even after fifty years."}}}};
    // told() gets a copy, as the list is const. Being static, the result is fixed at the first
    // call: a scene defined later doesn't bring its items back until the program starts again.
    static const std::vector<WhatsNewArea> here = told(all);
    // Can be an empty list only if every area loses all its items, which can't happen while
    // "Phone" has items without a need.
    return here;
}

const std::vector<EarlierRelease>& earlier() {
    // The order written here is the order returned, so a newer release goes in front of 2.6. The
    // areas have the same form as those above, with an empty key throughout, so none of them leads
    // to a topic.
    static const std::vector<EarlierRelease> all = {
        {"2.6",
         "Money learned to run",
         {{"",
           "Stock market",
           "Buy low, brag high",
           accent::teal,
           "images/ui/invest.png",
           {{"Shares, funds, bonds and coins", "A market that is open every week.", "broker"},
            {"Insider tips", "They exist. So do judges.", "broker"}}},
          {"",
           "Own label",
           "Sign yourself",
           accent::gold,
           "images/ui/label.png",
           {{"Found it", "Hire people, scout artists and plan their releases.", "label_hq"},
            {"Masters", "Buy back the songs that you once gave away.", "label_hq"}}},
          {"",
           "Bankruptcy",
           "Gone, all gone",
           accent::gray,
           "images/ui/bank.png",
           {{"Debts end somewhere", "First the cars, then the house, then the story everybody tells.",
             "broker"}}}}},
        {"2.5",
         "Before the internet",
         {{"",
           "Radio days",
           "Please play my record",
           accent::blue,
           "images/ui/radio.png",
           {{"Start in 1970", "No streams before 2001: charm the stations and pray for rotation."},
            {"Pressing records", "Vinyl, cassette or CD: choose what your next record is pressed on."},
            {"MuzikTV", "A good video can carry a song for months.", "unr_vid"}}}}},
        {"2.4",
         "Bands",
         {{"",
           "Band careers",
           "Two to five people, one van",
           accent::purple,
           "images/ui/staff.png",
           {{"Roles and tempers", "Everybody has one of each, and wants to be paid.", "band"},
            {"Tours", "Book the cities, mind the deposit, sell the tickets.", "tours1"}}}}},
        {"2.3",
         "The other side of fame",
         {{"",
           "Courts and cells",
           "Some careers are louder outside the studio",
           accent::gold,
           "images/ui/jail.png",
           {{"A real trial", "Wait for the verdict, then count the weeks.", "court"},
            {"Rivals", "Feuds with chart artists, fought in songs.", "rivals"}}}}}};
    // Filtered on its own first call, apart from areas(). If scenes were defined between the two
    // calls, the two lists would go by different sets of scenes.
    static const std::vector<EarlierRelease> here = told(all);
    return here;
}

} // namespace game::help::catalog
