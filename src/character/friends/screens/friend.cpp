// One artist of the address book: how the two get on, what the player can do about it, and what friends do for each
// other.
#include "career/era.h"
#include "career/record.h"
#include "character/friends/book.h"
#include "character/friends/look.h"
#include "character/friends/store.h"
#include "character/relationship/artists/store.h"
#include "character/relationship/look.h"
#include "character/relationship/store.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/random.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/artist/newcomers.h"
#include "music/artist/schema.h"
#include "music/artist/store.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/textrow.h"

#include <cmath>

namespace game::friends {

namespace {

using namespace ui;
using catalog::FavorDef;
using catalog::FriendAction;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16;

class Friend : public Scene {
    store::Artist artist;
    double entered = 0; // the relationship as it was when the player came: it decides what there is to do
    int contacts = 1;   // the same
    double by = 0;      // what has just been won or lost
    double nameY = 0;
    Ref<Group> title;

    void create(const Params& params) override {
        int64_t id = int64_t(params["id"].number());
        std::optional<store::Artist> found = store::artist(db(), who(), id);
        if (!found) return leaveTo("friends");
        artist = *found;
        store::visit(db(), who(), id);
        entered = params["entered"].number(artist.relationship);
        contacts = params["contacts"].whole(artist.contacts);
        by = params["by"].number(0);

        page::backdrop(view());
        int64_t energy = career::record(db(), who()).energy;
        page::header(view(), "", {.onBack = [this] { leaveTo("friends"); }, .energy = energy});
        theme::ScreenRect screen = theme::screen();
        constexpr double FACE = 76;
        relationship::look::artist(view(), screen.centerX, screen.top + 10 + FACE / 2, FACE, artist.name, id);
        nameY = screen.top + 10 + FACE + 20;
        drawTitle();
        page::scroll(view(), nameY + 24, [this](Group& content, double width) {
            double y = relationshipCard(content, 0, width);
            y = things(content, y, width);
            y = favors(content, y, width);
            return ways(content, y, width);
        });
        functions::mask(view());
    }

    // ---- the name, which the player may change

    void drawTitle() {
        theme::ScreenRect screen = theme::screen();
        title = view().add<Group>();
        Ref<Label> name = kit::label(
            title, artist.name, screen.centerX, nameY,
            {.font = font::black, .size = 24, .centred = true, .fit = screen.width - 2 * page::MARGIN - 96});
        double x = screen.centerX + name->width() / 2 + 24;
        Ref<Rect> edit = kit::rect(title, x - 14, nameY - 14, 28, 28, color::surfaceRaised, 14);
        edit->name = "rename";
        icons::draw(title, "edit", x, nameY, 13)->takesTouches = false;
        kit::onTap(edit, [this] { rename(); });
    }

    void rename() {
        title->visible = false;
        theme::ScreenRect screen = theme::screen();
        Ref<engine::TextField> field = textrow::draw(
            view(), screen.left + page::MARGIN, nameY - 21, screen.width - 2 * page::MARGIN, 42,
            {.text = artist.name, .size = 17, .noEmoji = true, .most = 40}, [this](const std::string& name) {
                answer(store::rename(db(), who(), artist.id, name), {{"by", 0}});
            });
        field->name = "name";
        field->focus();
    }

    // ---- how the two get on

    // The player hasn't done them anything: they begin low with everybody.
    bool isNewcomer() {
        std::optional<int64_t> known = artist::store::artistOfRapper(db(), who(), artist.id);
        auto origin = known ? artist::newcomers::origin(db(), who(), *known) : std::nullopt;
        return origin && origin->kind == "newcomer";
    }

    double relationshipCard(Group& content, double top, double width) {
        double relationship = artist.relationship, right = width - INSET, y = top + 24;
        Color tint = look::relationshipColor(relationship);
        size_t tier = book::tier(relationship);
        std::string label = i18n::tr(std::string(book::TIERS[tier].label));
        Ref<Label> score = kit::label(content, functions::plain(std::floor(relationship)) + " / 100", right, y,
                                      {.font = font::bold, .size = 14, .anchorX = 1, .anchorY = 0.5});
        kit::label(content, engine::utf8::upper(label), INSET, y,
                   {.font = font::black, .size = 16, .color = tint, .anchorY = 0.5});
        look::figure(content, right - score->width() - 10, y, by, 1);
        y += 18;
        look::bar(content, INSET, y, width - 2 * INSET, 8, relationship, relationship - by);
        y += 20;
        auto line = [&](const std::string& text, Color color) {
            Ref<Label> drawn = kit::label(
                content, text, width / 2, y,
                {.size = 13, .color = color, .width = width - 2 * INSET, .align = Align::CENTER, .anchorX = 0.5});
            y += drawn->height() + 4;
        };
        if (tier == 0) {
            line(i18n::format("At the top: #.", label), color::text);
        } else {
            const book::Tier& next = book::TIERS[tier - 1];
            line(i18n::format("# more to #.", std::ceil(next.from - relationship),
                              i18n::tr(std::string(next.label))),
                 color::text);
            constexpr double FAMILIAR = 36;
            if (relationship < FAMILIAR && isNewcomer())
                line("New on the scene, and wary of everybody.", color::secondaryLabel);
        }
        bool onlyMentoring =
            relationship::artists::isGroup(db(), who(), artist.id) || relationship::store::tooYoung(db(), who());
        if (std::string unlock = relationship::artists::nextUnlock(int(relationship), onlyMentoring);
            !unlock.empty())
            line(unlock + ".", color::secondaryLabel);
        y = marks(content, y + 4, width);
        if (contacts > 1)
            line("Every gain counts for 1/" + std::to_string(contacts) + ": the more you do, the less it adds.",
                 color::secondaryLabel);
        kit::surface(content, 0, top, width, y + 10 - top)->toBack();
        return y + 10 + page::GAP;
    }

    double marks(Group& content, double y, double width) {
        std::vector<relationship::look::Pill> pills;
        auto add = [&](const std::string& text, Color color) {
            pills.push_back({text, color.withAlpha(0.2), color});
        };
        if (int collabs = book::collabsOf(db(), who(), artist.name); collabs > 0)
            add(std::to_string(collabs) + (collabs == 1 ? " feature together" : " features together"), color::text);
        struct Tie {
            bool romance = false;
            std::string stage;
            bool mentor = false;
        };
        Tie tie = db().row<Tie>("SELECT romance, stage, mentor FROM artist_meta WHERE who = ? AND rapperId = ?",
                                who(), artist.id)
                      .value_or(Tie{});
        if (tie.romance) add(engine::utf8::upper(relationship::artists::stageLabel(tie.stage)), color::hot);
        if (tie.mentor) add("MENTEE", color::good);
        if (relationship::rules::isCelebrityArtist(artist.price)) add("STAR", color::gold);
        if (pills.empty()) return y;
        return relationship::look::pills(content, INSET, y, width - 2 * INSET, pills, true) + 8;
    }

    // ---- what there is to do

    struct Row {
        std::string sign;
        Color tint;
        std::string name, text;
        int energy = 0;
        std::optional<double> change; // of the relationship
        double size = 15;             // of the name
    };
    // Answers its height.
    double row(Group& parent, double width, const Row& given) {
        constexpr double TEXT = 56, CHANGE = 42;
        double right = width - INSET - (given.change ? CHANGE : 0);
        Ref<Label> cost =
            kit::label(parent, std::to_string(given.energy), right - 16, 0,
                       {.font = font::bold, .size = 14, .color = color::blue, .anchorX = 1, .anchorY = 0.5});
        double room = right - 16 - cost->width() - 10 - TEXT;
        kit::label(parent, given.name, TEXT, 20,
                   {.font = font::semi, .size = given.size, .anchorY = 0.5, .fit = room});
        Ref<Label> text =
            kit::label(parent, given.text, TEXT, 30,
                       {.size = 12, .color = color::secondaryLabel, .width = room, .align = Align::LEFT});
        double height = 30 + text->height() + 12, middle = height / 2;
        cost->y = middle;
        kit::rect(parent, INSET, middle - 15, 30, 30, given.tint.withAlpha(0.22), 15);
        relationship::look::glyph(parent, given.sign, INSET + 15, middle, 15, given.tint);
        icons::draw(parent, "energy", right - 7, middle, 13, color::blue);
        if (given.change)
            kit::label(parent, look::signed_(*given.change), width - INSET, middle,
                       {.font = font::black,
                        .size = 16,
                        .color = *given.change == 0 ? color::gray : given.tint,
                        .anchorX = 1,
                        .anchorY = 0.5});
        return height;
    }

    double things(Group& content, double y, double width) {
        std::span<const FriendAction> things = store::things(entered);
        if (things.empty()) return y;
        double top = y = page::sectionHeader(content, y + 8, "THINGS TO DO");
        bool analog = era::store::isAnalog(db(), who());
        for (const FriendAction& action : things) {
            bool phone = analog && action.label.english == catalog::CALL.label.english; // without a picture yet
            if (y > top) kit::rect(content, 56, y, width - 56, 1, color::separator);
            bool good = action.change >= 0;
            Ref<Group> group = content.add<Group>();
            group->y = y;
            double height =
                row(group, width,
                    {good ? "plus" : "minus", good ? color::good : color::bad,
                     phone ? "PHONE CALL" : action.label.in(), phone ? "An hour on the line." : action.description,
                     action.energy, store::change(action, artist)});
            kit::tapArea(
                content, 0, y, width, height, [this, &action] { act(action); }, group);
            y += height;
        }
        kit::surface(content, 0, top, width, y - top)->toBack();
        return y + page::GAP;
    }

    void act(const FriendAction& action) {
        store::Changed done = store::act(db(), who(), artist.id, action);
        if (done && action.then == catalog::Then::DISS) return leaveTo("newsong", {{"diss", 1}, {"id", artist.id}});
        constexpr int BAD_END = 73; // of a hundred
        if (done && action.then == catalog::Then::FIGHT && chance().integer(1, 100) == BAD_END)
            return leaveTo("death");
        show(done);
    }

    // The list stays as it was when the player came.
    void show(const store::Changed& done) {
        answer(done, {{"entered", entered}, {"contacts", contacts}, {"by", done.by}});
    }

    double favors(Group& content, double y, double width) {
        y = page::sectionHeader(content, y + 8, "FAVOURS");
        for (const FavorDef& favor : catalog::FAVORS) {
            Outcome able = store::can(db(), who(), artist, favor);
            bool closed = !able && able.lack != Outcome::Lack::ENERGY;
            bool onAir = favor.kind == std::string("shoutout") && era::store::isAnalog(db(), who());
            std::string blurb = onAir ? "They praise you on the air: popularity +1, +2 from a star." : favor.blurb;
            Ref<Group> card = content.add<Group>();
            card->y = y;
            if (!able) card->alpha = 0.55;
            double height =
                row(card, width,
                    {"star", color::blue, favor.title, closed ? able.message : blurb, favor.energy, {}, 13});
            kit::surface(card, 0, 0, width, height)->toBack();
            kit::tapArea(
                content, 0, y, width, height, [this, &favor] { show(store::ask(db(), who(), artist.id, favor)); },
                card);
            y += height + page::GAP;
        }
        return y;
    }

    double ways(Group& content, double y, double width) {
        std::vector<page::GroupRow> rows;
        if (std::optional<int64_t> known = artist::store::artistOfRapper(db(), who(), artist.id))
            rows.push_back(
                {.title = "ARTIST PROFILE",
                 .subtitle = "Who they are and how the charts treat them",
                 .onTap = [this, known] {
                     leaveTo("artist_profile",
                             {{"id", *known}, {"from", "friend"}, {"fromParams", Params{{"id", artist.id}}}});
                 }});
        rows.push_back({.title = "MORE: ROMANCE AND MENTORING",
                        .subtitle = "The ARTISTS tab of the heart screen",
                        .onTap = [this] {
                            leaveTo("relantionship", {{"tab", "artists"}});
                        }});
        return page::group(content, y + 8, width, rows).bottom;
    }
};

const scenes::Entry<Friend> entry("friend");

} // namespace
} // namespace game::friends
