// AN ARTIST of the upload platform: how far they have come, with whom and against whom, their tracks and their
// story.
#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/vudevodoro/bridge.h"
#include "phone/vudevodoro/screen.h"
#include "phone/vudevodoro/social.h"
#include "ui/motion.h"
#include "ui/page.h"

namespace game::vudevodoro {

namespace {

using namespace ui;
using look::short_;
using look::skin;

std::string sentence(const reads::Event& event, int64_t artist) {
    std::string other = event.actor == artist ? event.targetName : event.actorName;
    if (other.empty()) other = "another artist";
    const std::string& kind = event.kind;
    if (kind == "stage") {
        for (auto [stage, text] : {std::pair{"Buzzing", "Started buzzing"},
                                   {"Rising", "Rising: a real following"},
                                   {"Blowing up", "Blowing up"},
                                   {"Plateau", "Hit a plateau"},
                                   {"Fading", "Went quiet"}})
            if (event.text == stage) return text;
        return event.text;
    }
    if (kind == "signed") return "Signed a record deal";
    if (kind == "breakthrough") return "Broke out of the underground";
    if (kind == "beef") return i18n::fill("Beef with #", {other});
    if (kind == "crew") return i18n::fill("Started a crew with #", {other});
    if (kind == "viral") {
        std::string title = !event.trackTitle.empty() ? event.trackTitle : event.text;
        return i18n::fill("\"#\" caught fire", {title.empty() ? "A track" : title});
    }
    if (kind == "comeback") return "Came back after a break";
    if (kind == "quit") return "Stepped away from music";
    return kind;
}

class VudevodoroArtist : public Screen {
    static constexpr double BANNER = 150, FACE = 92;

    ScArtist artist;
    int now = 0;

    void create(const Params& params) override {
        auto found = reads::artist(db(), who(), int64_t(params["id"].number()));
        if (!found)
            return page("", [](Group& content, double width) {
                return skin().empty(content, 20, width, "user", "This artist is no longer on VudevOdoro.");
            });
        artist = *found;
        now = reads::now(db(), who());
        theme::ScreenRect screen = theme::screen();
        kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, skin().INK);
        Ref<ScrollView> list = page::scroll(view(), screen.fullTop,
                                            [this](Group& content, double width) { return draw(content, width); });
        page::backOverPicture(view(), list, screen.top - screen.fullTop + BANNER - FACE / 2, skin().INK,
                              [this] { goBack(); });
        functions::mask(view());
        sayToast();
    }

    double draw(Group& content, double width) {
        double y = banner(content, width);
        double pill = look::stage(content, width, y + 16, artist.stage, true);
        Ref<Label> name = kit::label(content, i18n::named(artist.name), 0, y + 16,
                                     {.font = theme::font::black, .size = 26, .anchorY = 0.5});
        engine::fitText(name, {.width = width - pill - 10, .smallest = 14, .ending = "…"});
        y += 38;
        std::string identity = "@" + artist.handle + " · " + artist.genre + " · " + artist.style;
        if (!artist.city.empty()) identity += " · " + artist.city;
        kit::shrink(kit::label(content, identity, 0, y, {.size = 13, .color = look::MUTED}), width, 9, 0.5);
        y += 24;
        if (artist.signed_) {
            kit::label(content, "Signed to a label", 0, y,
                       {.font = theme::font::semi, .size = 13, .color = Color{0.45, 0.68, 1}});
            y += 22;
        }
        if (!artist.player()) y = actions(content, y + 6);
        y = skin().stats(content, y + 8, width,
                         {{short_(artist.followers), "Followers", "", {}},
                          {short_(artist.plays), "Plays", "", {}},
                          {functions::comma(reads::trackCount(db(), who(), artist.id)), "Tracks", "", {}}});
        if (artist.beef)
            if (auto rival = reads::artist(db(), who(), artist.beef))
                y = relation(content, y, width, *rival, "BEEF RIGHT NOW", {1, 0.36, 0.36});
        for (const ScArtist& member : reads::crew(db(), who(), artist))
            y = relation(content, y, width, member, "CREW", look::ACCENT);
        y = tracks(content, y, width, "Popular", reads::Order::PLAYS);
        y = tracks(content, y, width, "Latest", reads::Order::NEW);
        return story(content, y, width);
    }

    double banner(Group& content, double width) {
        theme::ScreenRect screen = theme::screen();
        double left = -page::MARGIN, top = screen.top - screen.fullTop, height = top + BANNER;
        Color tone = appkit::AppSkin::toneOf(artist.id);
        kit::rect(content, left, 0, screen.width, height, tone)->fill =
            Gradient{tone, {tone.r * 0.3, tone.g * 0.3, tone.b * 0.3}, engine::Toward::RIGHT};
        double beside = FACE + 18;
        look::wave(content, beside, height - 92, width - beside, 76, artist.id * 7919 + 3,
                   {.bar = 3, .gap = 2, .mirror = false, .grow = motion::entering()});
        Ref<Group> face = content.add<Group>();
        face->x = FACE / 2 + 4;
        face->y = height;
        face->add<Circle>(50.0)->fill = engine::BLACK;
        skin().avatar(face, 0, 0, FACE, artist.name, artist.id);
        if (motion::entering()) motion::pop(face, 0.85, 320);
        return height + 56;
    }

    double actions(Group& content, double y) {
        bool following = social::isFollowing(db(), who(), artist.id);
        double x = look::button(content, {.label = following ? "Following" : "Follow",
                                          .top = y,
                                          .width = 120,
                                          .outline = following,
                                          .onTap = [this] { answer(social::follow(db(), who(), artist.id)); }}) +
                   10;
        if (bridge::ScQuote terms = bridge::quote(db(), who(), artist.id))
            look::button(content, {.label = i18n::fill("Sign · $#", {short_(double(terms.advance))}),
                                   .left = x,
                                   .top = y,
                                   .onTap = [this] { answer(bridge::sign(db(), who(), artist.id)); }});
        else if (bridge::linked(db(), who(), artist.id))
            kit::label(content, "In the charts now", x, y + 17,
                       {.font = theme::font::semi,
                        .size = 13,
                        .color = look::ACCENT,
                        .anchorY = 0.5,
                        .fit = theme::screen().width - 2 * page::MARGIN - x});
        return y + 42;
    }

    double relation(Group& content, double y, double width, const ScArtist& other, const char* caption,
                    Color color) {
        constexpr double HEIGHT = 56;
        Ref<Rect> row = kit::rect(content, 0, y, width, HEIGHT, skin().PANEL, 14);
        skin().avatar(content, 30, y + HEIGHT / 2, 36, other.name, other.id);
        kit::label(content, caption, 58, y + 11, {.font = theme::font::bold, .size = 10, .color = color});
        engine::fitText(
            kit::label(content, i18n::named(other.name), 58, y + 26, {.font = theme::font::semi, .size = 15}),
            {.width = width - 90, .smallest = 11, .step = 0.5, .ending = "…"});
        kit::chevron(content, width - 18, y + HEIGHT / 2, look::MUTED);
        kit::onTap(row, [this, id = other.id] { openArtist(id); });
        return y + HEIGHT + 8;
    }

    double tracks(Group& content, double y, double width, const char* title, reads::Order order) {
        constexpr double HEIGHT = appkit::AppSkin::ROW, PICTURE = 48, LEFT = 60, RIGHT = 74;
        auto found = reads::tracks(db(), who(), {.artist = artist.id, .order = order, .limit = 5});
        if (found.empty()) return y;
        y = section(content, y, width, title);
        for (const reads::Track& track : found) {
            double middle = y + HEIGHT / 2, room = width - LEFT - RIGHT - 10;
            kit::tapArea(content, 0, y, width, HEIGHT, [this, id = track.id] { openTrack(id); });
            cover(content, coverOf(track), 0, middle - PICTURE / 2, PICTURE);
            engine::fitText(
                kit::label(content, i18n::named(track.title), LEFT, y + 8, {.font = theme::font::semi, .size = 14}),
                {.width = room, .smallest = 11, .step = 0.5, .ending = "…"});
            look::wave(content, LEFT, y + 29, room, 22, track.seed);
            kit::LabelOptions right{.font = theme::font::semi, .size = 13, .align = Align::RIGHT, .anchorX = 1};
            kit::label(content, short_(track.plays), width, y + 12, right);
            right = {.size = 11, .color = look::MUTED, .align = Align::RIGHT, .anchorX = 1};
            kit::shrink(kit::label(content, look::ago(track.week, 0, now), width, y + 31, right), RIGHT, 8, 0.5);
            y += HEIGHT;
            hairline(content, LEFT, y, width);
        }
        return y + 10;
    }

    double story(Group& content, double y, double width) {
        constexpr double STEP = 52, LEFT = 24;
        y = section(content, y, width, "Their story") + 8;
        auto entry = [&](const std::string& text, const std::string& when, bool bright, bool last) {
            if (!last) kit::rect(content, 6.5, y + 10, 1, STEP, engine::WHITE.withAlpha(0.18));
            Ref<Circle> dot = content.add<Circle>(5.0);
            dot->x = 7;
            dot->y = y + 10;
            dot->fill = bright ? look::ACCENT : look::MUTED;
            engine::fitText(kit::label(content, text, LEFT, y, {.font = theme::font::semi, .size = 14}),
                            {.width = width - LEFT, .smallest = 10, .step = 0.5, .ending = "…"});
            kit::label(content, when, LEFT, y + 20, {.size = 12, .color = look::MUTED});
            y += STEP;
        };
        for (const reads::Event& event : reads::story(db(), who(), artist.id))
            entry(sentence(event, artist.id), look::ago(event.abs, event.hour, now),
                  event.kind == "viral" || event.kind == "breakthrough" || event.kind == "signed", false);
        entry("Joined VudevOdoro", look::ago(artist.joined, 0, now), false, true);
        return y;
    }
};

const scenes::Entry<VudevodoroArtist> artist(
    "vudevodoro_artist",
    "SELECT COALESCE((SELECT id FROM sc_artist WHERE id > 0 ORDER BY beef > 0 DESC, followers DESC), 1) AS id");

} // namespace
} // namespace game::vudevodoro
