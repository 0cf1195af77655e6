// ARTISTS: the private side of the ties with the address book.
#include "character/friends/book.h"
#include "character/relationship/tabs.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/page.h"

namespace game::relationship::tabs {

using namespace ui;
using namespace rules;
namespace palette = look::palette;
namespace font = theme::font;

namespace {

constexpr const look::App& APP = look::APPS[3];
constexpr double INSET = 16;
constexpr Color GREY{0.11, 0.11, 0.12}, BLUE{0.1, 0.22, 0.42}, GREEN{0.1, 0.45, 0.25}, DARK_RED{0.28, 0.07, 0.1};

std::vector<look::IconButton> buttons(const Page& page, const artists::ArtistTiesView& view,
                                      const artists::Artist& artist) {
    std::vector<look::IconButton> all;
    auto add = [&](const char* glyph, std::string label, bool lit,
                   std::function<Outcome()> act) -> look::IconButton& {
        return all.emplace_back(look::IconButton{.glyph = glyph,
                                                 .label = std::move(label),
                                                 .size = 46,
                                                 .fill = lit ? APP.accent : palette::raised,
                                                 .onTap = [page, act = std::move(act)] { page.answer(act()); }});
    };
    auto act = [page, id = artist.id](std::string_view what) {
        return [page, id, what] { return artists::act(page.db(), page.who(), id, what); };
    };
    auto hookUp = [&] {
        add("moon", "HOOK UP  (" + money(price(HOOKUP_CASH, view.tier)) + ")", false, [page, id = artist.id] {
            return store::hookup(page.db(), page.who(), {.artist = id});
        }).disabled = !page.love.free;
    };
    if (artist.romance) {
        add("heart", "DATE  (" + money(artists::dateCost(artist.price)) + ")", true, act("date")).disabled =
            !page.love.free;
        add("gift", "GIFT  (" + money(artist.giftCost) + ")", false, act("gift"));
        hookUp();
        look::IconButton& end = add("break", "END IT", false,
                                    [page, id = artist.id] { return artists::breakUp(page.db(), page.who(), id); });
        end.fill = DARK_RED;
        end.ink = palette::bad;
        return all;
    }
    bool reachable = !artist.celebrity() || celebrityAllowed(view.tier), datable = page.love.adult && !artist.group;
    if (datable) {
        bool open = artist.relationship >= artists::ASK_OUT_MIN_RELATIONSHIP && reachable && page.love.free;
        add("heart", "ASK OUT  (" + money(artists::askOutCost(artist.price)) + ")", open, [page, id = artist.id] {
            return artists::askOut(page.db(), page.who(), id);
        }).disabled = !open;
    }
    if (artist.mentor)
        add("minus", "STOP MENTORING", false, act("release"));
    else if (artist.relationship >= artists::MENTOR_MIN_RELATIONSHIP) {
        bool open = view.mentees < artists::MAX_MENTEES && page.love.free;
        add("star", "MENTOR  (" + std::to_string(artists::MENTOR_ENERGY) + " ENERGY)", open, act("mentor"))
            .disabled = !open;
    }
    if (datable && artist.relationship >= artists::HOOKUP_MIN_RELATIONSHIP) hookUp();
    return all;
}

std::vector<look::Pill> pillsOf(const artists::Artist& artist) {
    std::vector<look::Pill> pills;
    if (artist.romance) {
        std::string_view stage = artist.stageLabel();
        pills.push_back({(stage.empty() ? "dating" : std::string(stage)) + " " + std::to_string(artist.affinity),
                         look::APPS[0].deep});
    } else {
        std::string tier(friends::book::TIERS[friends::book::tier(artist.relationship)].label);
        pills.push_back({engine::utf8::upper(i18n::tr(tier)) + " " + std::to_string(artist.relationship), BLUE});
    }
    if (artist.mentor)
        pills.push_back(
            {"MENTEE " + std::to_string(artist.mentorLevel) + "/" + std::to_string(artists::MENTOR_MAX_LEVEL),
             GREEN});
    if (artist.graduated) pills.push_back({"MADE IT", palette::gold, palette::ink});
    if (artist.collabs > 0)
        pills.push_back({std::to_string(artist.collabs) + (artist.collabs == 1 ? " COLLAB" : " COLLABS")});
    return pills;
}

std::string noteOn(const Page& page, const artists::Artist& artist) {
    if (artist.weekly > 0)
        return money(artist.weekly) + " a week" +
               (artist.romance ? "  ·  looks after the romance, or it fades" : "");
    return artist.romance ? "" : artists::nextUnlock(artist.relationship, artist.group || !page.love.adult);
}

// Known without drawing it, since an address book of hundreds is drawn only where it is seen.
struct Card {
    std::vector<look::Pill> pills;
    std::string note;
    std::vector<look::IconButton> buttons;
    double height = 0;

    Card(const Page& page, const artists::ArtistTiesView& view, const artists::Artist& artist, double width)
        : pills(pillsOf(artist)), note(noteOn(page, artist)), buttons(tabs::buttons(page, view, artist)) {
        height = HEAD + LINE * (look::lines(pills, width - TEXT - INSET) - 1) + (note.empty() ? 0 : LINE) +
                 (buttons.empty() ? 0 : ACTIONS);
    }
    static constexpr double HEAD = 74, LINE = 26, ACTIONS = 92, TEXT = INSET + 60;
};

void draw(Group& row, double width, const artists::Artist& artist, const Card& card) {
    constexpr double TEXT = Card::TEXT;
    kit::surface(row, 0, 0, width, card.height, {.radius = 18, .paint = GREY});
    look::artist(row, INSET + 24, 38, 48, artist.name, artist.id);
    if (artist.celebrity()) look::glyph(row, "star", INSET + 42, 20, 16, palette::gold);
    kit::label(row, artist.name + (artist.celebrity() ? "  ·  STAR" : ""), TEXT, 26,
               {.font = font::bold, .size = 16, .anchorY = 0.5, .fit = width - TEXT - INSET});
    look::pills(row, TEXT, 42, width - TEXT - INSET, card.pills);
    double y = card.height - (card.buttons.empty() ? 0 : Card::ACTIONS);
    if (!card.note.empty())
        kit::label(row, card.note, INSET, y - 14,
                   {.size = 13, .color = palette::muted, .anchorY = 0.5, .fit = width - 2 * INSET});
    double column = (width - 2 * INSET) / 4;
    for (size_t i = 0; i < card.buttons.size(); i++) {
        look::IconButton button = card.buttons[i];
        button.room = column;
        look::iconButton(row, INSET + column * (double(i) + 0.5), y + 26, button);
    }
}

} // namespace

double artists(const Page& page, Group& content, double y, double width) {
    std::optional<game::relationship::artists::ArtistTiesView> view =
        game::relationship::artists::view(page.db(), page.who());
    if (!view) return y;
    using namespace game::relationship::artists;
    auto number = [](int value) { return std::to_string(value); };
    kit::label(content, "Artists", 4, y, {.font = font::black, .size = 30});
    std::string mentoring = "You mentor " + number(view->mentees) + " of " + number(MAX_MENTEES) +
                            " artists at most: each takes a step every " + number(MENTOR_LEVEL_WEEKS) + " weeks.";
    std::string rules = "Friendship grows with the professional score: hook-ups open at " +
                        number(HOOKUP_MIN_RELATIONSHIP) + ", asking out at " + number(ASK_OUT_MIN_RELATIONSHIP) +
                        ", mentoring at " + number(MENTOR_MIN_RELATIONSHIP) + ". A star (price " +
                        money(CELEBRITY_PRICE) + "+) needs fame level " + number(CELEBRITY_FAME_LEVEL) +
                        " and brings the paparazzi — and popularity, and rumours. A romance costs money every week "
                        "and fades if you "
                        "neglect it; a partner may find out. " +
                        mentoring + " Hookups share the yearly limit of " + number(HOOKUP_CAP) + ".";
    y = section(page, content, y + 40, width, "ARTIST RELATIONSHIPS", page.love.adult ? rules : mentoring);
    std::vector<double> places{y};
    for (const Artist& artist : view->artists)
        places.push_back(places.back() + Card(page, *view, artist, width).height + page::GAP);
    page::list(page.scene.view())->rows(places, [page, width, view = *view](Group& row, size_t index) {
        tabs::draw(row, width, view.artists[index], Card(page, view, view.artists[index], width));
    });
    return places.back();
}

} // namespace game::relationship::tabs
