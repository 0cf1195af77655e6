// NOTIFICATIONS: this week's messages, newest first. Some lead to where it is dealt with what they tell of.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/home/model.h"

#include <algorithm>

namespace game::home {

namespace {

using namespace ui;

class Notifications : public Scene {
    void create(const Params&) override {
        auto notices = db().rows<std::string, std::string>(
            "SELECT message, scene FROM noti WHERE who = ? ORDER BY id DESC", who());
        page::backdrop(view());
        std::string count = notices.empty() ? "" : std::to_string(notices.size()) + " this week";
        double top =
            page::header(view(), "NOTIFICATIONS", {.onBack = [this] { goBack("home"); }, .subtitle = count});
        page::scroll(view(), top, [&](Group& content, double width) {
            if (notices.empty())
                return page::blank(content, width, 0, "Nothing new this week", icons::get("bell"),
                                   page::accent::blue);
            double y = 0;
            for (const auto& [text, scene] : notices) y += notice(content, y, width, text, scene) + page::GAP;
            return y;
        });
        functions::mask(view());
    }

    double notice(Group& content, double y, double width, const std::string& text, const std::string& scene) {
        // Measured first: the card below it is as high as its text.
        constexpr double SIZE = 13, LEAST = 56, AROUND = 24;
        double wrap = width - (scene.empty() ? 80 : 90);
        double lines =
            engine::measure(i18n::tr(text), {.font = theme::font::regular, .size = SIZE, .wrap = wrap}).height;
        double height = std::max(LEAST, lines + AROUND);
        bool abroad = model::isFromAbroad(text);
        page::Row row = page::row(content, y, width, height,
                                  {.accent = abroad ? page::accent::teal : page::accent::blue,
                                   .icon = icons::get(abroad ? "world" : "bell"),
                                   .chevron = !scene.empty()});
        kit::label(content, text, row.contentLeft, y + height / 2, {.size = SIZE, .width = wrap, .anchorY = 0.5});
        if (!scene.empty()) kit::onTap(row.surface, [this, scene] { visit(scene); });
        return height;
    }
};

const scenes::Entry<Notifications> noti("noti");

} // namespace
} // namespace game::home
