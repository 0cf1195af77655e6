// GLOBAL LEADERBOARD: the best retired careers of all players.
#include "progress/story/leaderboard.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/config.h"
#include "online/firebase_packs.h"
#include "online/look.h"
#include "progress/story/strings.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::online {

using namespace game::ui;
namespace accent = page::accent;
namespace strings = story::strings;

namespace {

using firebase_packs::LeaderboardRecord;

class Leaderboard : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top =
            page::header(view(), strings::GLOBAL_LEADERBOARD, {.onBack = [this] { leaveTo("halloffame"); }});
        Ref<Label> loading = kit::label(view(), "LOADING…", theme::screen().centerX, top + 40,
                                        {.color = theme::color::secondaryLabel, .centred = true});
        // First the player's own best, so that it stands on the board at once.
        story::leaderboard::sync(db(), [=, this](const std::string& unsent, bool) {
            if (!loading) return; // the player has left
            firebase_packs::listLeaderboard([=, this](const std::string& error,
                                                      const std::vector<LeaderboardRecord>& board,
                                                      const std::string& own) {
                if (!loading) return;
                loading->remove();
                if (error == config::NOT_CONNECTED)
                    return page::nothing(view(), top, error, "images/cup.png", accent::gray);
                double end = top;
                page::scroll(view(), top, [&](Group& content, double width) {
                    double y = unsent.empty() ? 0 : warning(content, width, unsent);
                    y = page::sectionHeader(content, y, strings::TOP_CAREERS);
                    if (!error.empty())
                        y = notice(content, y, width, strings::LEADERBOARD_LOAD_FAILED, accent::pink);
                    else if (board.empty())
                        y = notice(content, y, width, strings::NO_GLOBAL_CAREERS, accent::gray);
                    for (size_t i = 0; i < board.size(); i++)
                        y = career(content, y, width, i + 1, board[i], board[i].uid == own);
                    end += y;
                    return y;
                });
                page::ornament(view(), end, "images/awards/crown.png", accent::gold);
            });
        });
        functions::mask(view());
    }

    double warning(Group& content, double width, const std::string& error) {
        bool unknown = error == "signin-needed";
        return kit::label(content, unknown ? look::errorText(error) : strings::LEADERBOARD_SYNC_FAILED, 0, 0,
                          {.font = theme::font::semi, .size = 14, .color = theme::color::hot, .width = width})
                   ->height() +
               12;
    }

    double notice(Group& content, double y, double width, const std::string& text, Color accent) {
        constexpr double HEIGHT = 68;
        page::Row row = page::row(content, y, width, HEIGHT, {.accent = accent, .icon = "images/cup.png"});
        kit::label(content, text, row.contentLeft, y + HEIGHT / 2,
                   {.font = theme::font::semi, .size = 15, .width = width - row.contentLeft - 16, .anchorY = 0.5});
        return y + HEIGHT;
    }

    double career(Group& content, double y, double width, size_t place, const LeaderboardRecord& record, bool own) {
        constexpr double HEIGHT = 68;
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = own ? accent::gold : accent::teal, .glyph = std::to_string(place)});
        Ref<Label> score = kit::label(
            content, functions::comma(int64_t(record.score)), width - 18, y + HEIGHT / 2,
            {.font = theme::font::black, .size = 22, .color = theme::color::gold, .anchorX = 1, .anchorY = 0.5});
        std::string name = record.name;
        if (own) name += "  ·  " + std::string(strings::YOUR_ENTRY);
        Ref<Label> title = look::words(content, name, row.contentLeft, y + HEIGHT / 2 - 11,
                                       {.font = theme::font::black, .size = 16, .anchorY = 0.5});
        double room = width - row.contentLeft - score->width() - 30;
        look::fit(*title, room, 9);
        std::string tier = record.tier.empty() ? "UNKNOWN" : record.tier;
        kit::label(
            content, i18n::tr(tier) + "  ·  " + (record.year ? std::to_string(record.year) : "-"), row.contentLeft,
            y + HEIGHT / 2 + 12,
            {.font = theme::font::medium, .size = 12, .color = theme::color::textDim, .anchorY = 0.5, .fit = room});
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Leaderboard> entry("global_leaderboard");

} // namespace
} // namespace game::online
