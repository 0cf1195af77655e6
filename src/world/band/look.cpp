/*
 * Draws the pieces the band's pages share, and turns morale, pay and role into a colour or a line
 * of text. The drawing functions add to the group they are handed and keep nothing between calls.
 * `credits` gathers its own rows from the store and draws each person through `face`; the others
 * work from what the caller passes.
 */
#include "world/band/look.h"

#include "character/look/somebody.h"
#include "character/skills/model.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/avatar.h"
#include "world/band/store.h"
#include "world/band/strings.h"

namespace game::band::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// A bandmate's face is asked for by name and sex, without an id, so two with the same name and sex
// can't be told apart here.
void face(Group& parent, db::Connection& db, int who, const std::string& name, int sex, bool isPlayer, double x,
          double y, double size) {
    constexpr Color STAGE{0.42, 0.3, 0.62}, LEADER{0.86, 0.36, 0.5};
    if (isPlayer)
        avatar::face(parent, db, who, x, y, size, LEADER);
    else
        game::look::somebody::face(parent, name, sex, x, y, size, STAGE);
}

// SHORT is matched to `model::SKILLS` by position, so a change of order there has to be made here
// too.
void skills(Group& parent, double x, double y, double width, const model::SkillPoints& skills) {
    constexpr const char* SHORT[] = {"LYR", "FLW", "VOI", "PRD"};
    double column = width / 4;
    int best = 0;
    // The highest value is found first because each number's colour depends on it. Equal bests are
    // all teal: 5, 5, 2, 2 marks two.
    for (std::string_view key : model::SKILLS) best = std::max(best, model::pointsOf(skills, key));
    for (size_t i = 0; i < model::SKILLS.size(); i++) {
        int value = model::pointsOf(skills, model::SKILLS[i]);
        // The half puts each label in the middle of its column: at width 320 the centres are x +
        // 40, 120, 200 and 280.
        double middle = x + column * (double(i) + 0.5);
        kit::label(parent, SHORT[i], middle, y + 6,
                   {.font = font::semi, .size = 9, .color = color::secondaryLabel, .anchorX = 0.5, .anchorY = 0.5});
        kit::label(parent, std::to_string(value), middle, y + 23,
                   {.font = font::black,
                    .size = 16,
                    .color = value == best ? page::accent::teal : color::text,
                    .anchorX = 0.5,
                    .anchorY = 0.5});
    }
}

double credits(Group& content, double y, double width, db::Connection& db, int who, int64_t song) {
    constexpr double HEIGHT = 116, FACE = 54;
    struct Credit {
        store::BandMember member;
        std::string work;
    };
    std::vector<Credit> credits;
    std::vector<store::BandMember> all = store::members(db, who, true);
    for (const store::SongCredit& credit : store::credits(db, who, song)) {
        // One column a person: a second credit for the same member is joined to the first with a
        // comma. A credit whose member isn't in `all` is left out.
        auto known = std::ranges::find(credits, credit.member, [](const Credit& c) { return c.member.id; });
        std::string work = i18n::tr(std::string(credit.work));
        auto member = std::ranges::find(all, credit.member, &store::BandMember::id);
        if (known != credits.end())
            known->work += ", " + work;
        else if (member != all.end())
            credits.push_back({*member, work});
    }
    if (credits.empty()) return y;
    kit::label(content, strings::CREDITS, 4, y + 16, {.font = font::black, .size = 15, .anchorY = 0.5});
    y += 34;
    kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
    // The return above keeps the divisor from being 0. At width 336 two people get 160 each, with
    // centres at 88 and 248.
    double column = (width - 16) / double(credits.size()), x = 8 + column / 2;
    for (const Credit& credit : credits) {
        const store::BandMember& member = credit.member;
        face(content, db, who, member.name, member.sex, member.isPlayer, x, y + 12 + FACE / 2, FACE);
        kit::label(content, member.name, x, y + 80,
                   {.font = font::bold, .size = 12, .centred = true, .fit = column - 8});
        kit::label(content, credit.work, x, y + 97,
                   {.font = font::semi, .size = 10, .color = color::textDim, .centred = true, .fit = column - 8});
        x += column;
    }
    return y + HEIGHT + page::GAP;
}

// Teal starts at 60 and gold at 35, both included. The bad colour comes well before
// `model::BAD_MOOD`, so a member at 30 is drawn in it but isn't yet ready to leave.
Color mood(double morale) { return morale >= 60 ? page::accent::teal : morale >= 35 ? color::gold : color::bad; }

// The order decides: the player has no pay whatever the fields hold, and a share above 0 hides the
// wage.
std::string pay(const model::BandMember& member) {
    if (member.isPlayer) return strings::NO_PAY;
    if (member.share > 0) return std::to_string(member.share) + "% " + strings::ON_SHARE;
    return functions::dollars(member.pay) + strings::PER_WEEK;
}

std::string part(const std::string& role, const std::string& trait) { return role + "  -  " + trait; }

} // namespace game::band::look
