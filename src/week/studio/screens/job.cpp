// JOB: all side jobs and what each of them asks for, the best paid on top.
#include "career/job.h"
#include "career/era.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/studio/jobs.h"
#include "week/studio/strings.h"

#include <algorithm>

namespace game::studio {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double GAP = page::GAP, INSET = 14;

Color colorOf(const jobs::JobCategory& category) { return {category.red, category.green, category.blue}; }
const jobs::JobCategory& categoryOf(const jobs::SideJob& job) { return jobs::CATEGORIES[size_t(job.category)]; }

// What one works with, by job.
constexpr const char* THINGS[] = {
    "images/tea.png",          "images/houses/9.jpg",   "images/houses/6.jpg",  "look/tattoos/100.png",
    "images/tea.png",          "images/piggy.png",      "images/veh/27.jpg",    "images/veh/1.jpg",
    "images/veh/5.jpg",        "images/headphones.png", "look/tattoos/123.png", "look/tattoos/81.png",
    "images/flame.png",        "images/notebook.png",   "images/safe.png",      "images/clapper.png",
    "images/tea.png",          "images/merch/5.jpg",    "images/merch/11.jpg",  "images/a7.png",
    "images/shoot/club.jpg",   "look/tattoos/2.png",    "images/a5.png",        "images/veh/7.jpg",
    "images/veh/4.jpg",        "images/tour2.png",      "images/clapper.png",   "images/cassette.png",
    "images/a6.png",           "images/a2.png",         "look/tattoos/129.png", "images/headphones.png",
    "images/notebook.png",     "images/radioset.png",   "images/a3.png",        "images/snapshot.png",
    "images/awards/mvmas.png", "images/a8.png"};

class Job : public Scene {
    std::string category;
    bool onlyOpen = false, analog = false;

    struct Listed {
        int id;
        const jobs::SideJob* job;
        std::string refusal; // "" where the character can take it
    };

    void create(const Params& params) override {
        category = params["category"].text("all");
        onlyOpen = params["onlyOpen"].truth();

        std::vector<Listed> listed;
        int open = 0, id = 0, all = 0;
        jobs::JobFacts facts = jobs::facts(db(), who());
        analog = era::store::isAnalog(db(), who());
        for (const jobs::SideJob& job : jobs::list()) {
            std::string refusal = jobs::check(++id, facts);
            if (analog && (job.needs.followers || job.needs.online)) continue;
            all++;
            if (refusal.empty()) open++;
            if ((category == "all" || category == categoryOf(job).key) && (refusal.empty() || !onlyOpen))
                listed.push_back({id, &job, refusal});
        }
        std::ranges::stable_sort(listed, std::greater(), [](const Listed& each) { return each.job->pay; });

        page::backdrop(view());
        std::string count = i18n::english("# {job|jobs} open  ·  ", all) + std::to_string(open) + " you can take";
        double top =
            page::header(view(), strings::JOB, {.onBack = [this] { goBack("studio"); }, .subtitle = count});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = running(content, 0, width);
            y = categories(content, y, width);
            y = filter(content, y, width);
            if (listed.empty()) return nothing(content, y, width);
            for (const Listed& each : listed) y = card(content, y, width, each);
            return y;
        });
        functions::mask(view());
    }

    std::string labelOf(const jobs::JobCategory& category) const {
        return analog && category.key == std::string("creator") ? "Fame" : category.label; // nobody creates content
    }

    double running(Group& content, double y, double width) {
        constexpr double HEIGHT = 60;
        career::Job now = career::job(db(), who());
        const jobs::SideJob* job = jobs::find(int(now.id));
        if (!job) return y;
        Color tint = colorOf(categoryOf(*job));
        kit::Glass glass =
            kit::glass(content, 0, y, width, HEIGHT, {.soft = true, .tint = tint, .tintAlpha = 0.22});
        kit::label(glass.group, "WORKING NOW", INSET, 20,
                   {.font = font::bold, .size = 11, .color = tint, .anchorY = 0.5});
        Ref<engine::Label> progress = kit::label(
            glass.group,
            std::to_string(job->weeks - now.weeks) + "/" + std::to_string(job->weeks) + " " + strings::WEEKS,
            width - INSET, HEIGHT / 2, {.font = font::black, .size = 15, .anchorX = 1, .anchorY = 0.5});
        Ref<engine::Label> title =
            kit::label(glass.group, jobs::name(*job), INSET, 39, {.font = font::black, .size = 16, .anchorY = 0.5});
        kit::shrink(title, width - 2 * INSET - progress->width() - 10, 9);
        kit::label(content, "Starting another job replaces this one.", INSET, y + HEIGHT + 8,
                   {.style = theme::type::caption});
        return y + HEIGHT + 34;
    }

    double categories(Group& content, double y, double width) {
        constexpr double HEIGHT = 32;
        constexpr Color DARK{0.07, 0.07, 0.09};
        double x = 0;
        auto chip = [&](const std::string& key, const std::string& text, Color tint) {
            bool selected = key == category;
            Ref<Group> group = content.add<Group>();
            Ref<engine::Label> label = kit::label(
                group, text, 13, HEIGHT / 2,
                {.font = font::bold, .size = 12.5, .color = selected ? DARK : color::text, .anchorY = 0.5});
            double w = label->width() + 26;
            if (x > 0 && x + w > width) {
                x = 0;
                y += HEIGHT + GAP;
            }
            group->x = x;
            group->y = y;
            Ref<Rect> pill = kit::rect(group, 0, 0, w, HEIGHT, tint.withAlpha(selected ? 1 : 0.24), HEIGHT / 2);
            label->toFront();
            if (!selected) kit::onTap(pill, [this, key] { reload({{"category", key}}); });
            x += w + GAP;
        };
        chip("all", "All", color::accent);
        for (const jobs::JobCategory& each : jobs::CATEGORIES) chip(each.key, labelOf(each), colorOf(each));
        return y + HEIGHT + 12;
    }

    double filter(Group& content, double y, double width) {
        constexpr double HEIGHT = 48;
        page::Row row = page::row(content, y, width, HEIGHT);
        kit::label(content, "Only jobs I can take", row.contentLeft, y + HEIGHT / 2,
                   {.font = font::semi, .size = 15, .anchorY = 0.5, .fit = width - row.contentLeft - INSET - 56});
        kit::toggle(content, width - INSET, y + HEIGHT / 2, onlyOpen);
        kit::onTap(row.surface, [this] { reload({{"onlyOpen", !onlyOpen}}); });
        return y + HEIGHT + 12;
    }

    double nothing(Group& content, double y, double width) {
        kit::label(content,
                   onlyOpen ? "No job you can take here yet. Buy a vehicle, grow your name or train your skills."
                            : "Nothing here.",
                   width / 2, y + 40,
                   {.font = font::medium,
                    .size = 15,
                    .color = color::textDim,
                    .width = width - 40,
                    .align = Align::CENTER,
                    .anchorX = 0.5});
        return y + 130;
    }

    // On a tile in the colour of the job's kind. What one can't have yet stands in the shade.
    static void thing(Group& content, int id, double x, double y, double size, Color tint, bool can) {
        std::string file = THINGS[size_t(id - 1)];
        Ref<Rect> tile = kit::rect(content, x, y, size, size, engine::WHITE, 16);
        tile->fill = engine::Gradient{tint.withAlpha(can ? 0.75 : 0.3),
                                      {0.35 * tint.r, 0.28 * tint.g, 0.42 * tint.b, can ? 1.0 : 0.6}};
        tile->takesTouches = false;
        if (file.ends_with(".jpg")) {
            tile->fill = engine::PictureFill{.file = file};
        } else if (Ref<Image> image = engine::addImage(content, file, size - 8, size - 8)) {
            image->x = x + size / 2;
            image->y = y + size / 2;
            image->takesTouches = false;
        }
        if (!can) kit::rect(content, x, y, size, size, Color{0.08, 0.07, 0.1, 0.55}, 16)->takesTouches = false;
    }

    double card(Group& content, double y, double width, const Listed& each) {
        constexpr double BUTTON = 40, TILE = 72;
        const double side = width < fit::NARROW ? 52 : TILE, TEXT = INSET + side + 12; // in a narrow play area
        const jobs::SideJob& job = *each.job;
        const jobs::JobCategory& category = categoryOf(job);
        Color tint = colorOf(category);
        bool can = each.refusal.empty();
        std::string needs = jobs::needsText(each.id), week = strings::WEEK;
        double right = width - INSET, height = INSET + TILE + 30 + (needs.empty() ? 0 : 20) + 4 + BUTTON + INSET;

        kit::surface(content, 0, y, width, height, {.radius = 22, .paint = color::surface});
        Ref<Rect> light = kit::rect(content, 0, y, width, height, engine::WHITE, 22);
        light->fill = engine::Gradient{tint.withAlpha(can ? 0.24 : 0.07), tint.withAlpha(can ? 0.04 : 0)};
        light->stroke = engine::Stroke{.paint = tint.withAlpha(can ? 0.35 : 0.12), .width = 1};
        thing(content, each.id, INSET, y + INSET, side, tint, can);

        auto label = [&](const std::string& text, double x, double middle, const char* font, double size, Color ink,
                         double room, double anchorX = 0) {
            return kit::label(
                content, text, x, y + middle,
                {.font = font, .size = size, .color = ink, .anchorX = anchorX, .anchorY = 0.5, .fit = room});
        };
        label(jobs::name(job), TEXT, 25, font::black, 17, can ? color::text : color::text.withAlpha(0.75),
              right - TEXT);
        Ref<engine::Label> energy = label(std::to_string(job.energy) + (width < fit::NARROW ? "" : "/" + week),
                                          right, 46, font::bold, 12.5, page::accent::blue, 90, 1);
        double mark = right - energy->width() - 10;
        icons::draw(content, "energy", mark, y + 46, 14, page::accent::blue);
        label(labelOf(category), TEXT, 46, font::semi, 12.5, tint, mark - 12 - TEXT);
        Ref<engine::Label> about =
            kit::label(content, job.description, TEXT, y + 57,
                       {.size = 13, .color = color::text.withAlpha(can ? 0.85 : 0.6), .width = right - TEXT});
        engine::fitText(about, {.height = 34, .smallest = 9});

        double middle = INSET + TILE + 18;
        Ref<engine::Label> total = label(functions::dollars(int64_t(job.pay) * job.weeks) + " in all", right,
                                         middle, font::semi, 12.5, color::textDim, 0.4 * width, 1);
        label(functions::dollars(job.pay) + "/" + week + i18n::english(" · # {week|weeks}", job.weeks), INSET,
              middle, font::black, 16, can ? color::good : color::good.withAlpha(0.6),
              right - total->width() - 8 - INSET);
        if (!needs.empty())
            label("Needs " + needs, INSET, middle + 20, font::medium, 12.5, can ? color::good : color::warning,
                  width - 2 * INSET);
        kit::Button button = kit::button(content, {.label = can ? "START" : engine::utf8::upper(each.refusal),
                                                   .left = INSET,
                                                   .top = y + height - BUTTON - INSET,
                                                   .width = width - 2 * INSET,
                                                   .height = BUTTON,
                                                   .size = can ? 15.0 : 13.0,
                                                   .style = kit::ButtonStyle::FILLED,
                                                   .disabled = !can,
                                                   .onTap = [this, id = each.id] { take(id); }});
        kit::shrink(button.caption, width - 2 * INSET - 20, 9);
        return y + height + 10;
    }

    void take(int id) {
        std::string refusal = jobs::take(db(), who(), id);
        if (refusal.empty()) return leaveTo("studio");
        kit::toast(view(), refusal, kit::Kind::BAD);
    }
};

const scenes::Entry<Job> job("job");

} // namespace
} // namespace game::studio
