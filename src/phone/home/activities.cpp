#include "phone/home/activities.h"

#include "career/platform.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "ui/phone_prefs.h"

#include <algorithm>

namespace game::phone::home {

using functions::short3;
using ui::island::PhoneActivity;

namespace {

PhoneActivity music(const store::Figures& figures, std::function<void()> open) {
    ui::island::Media media{.position = 24};
    for (const store::Song& song : figures.songs)
        media.tracks.push_back(
            {.title = i18n::named(song.title),
             .line = figures.me.name + i18n::english("  ·  # {stream|streams}", short3(double(song.views))),
             .length = 140 + int(song.id * 37 % 110)});
    return {.key = "music", .tint = {0.12, 0.84, 0.38}, .media = media, .open = std::move(open)};
}

PhoneActivity tour(const store::Tour& tour) {
    std::string weeks = std::to_string(tour.weeksLeft);
    return {.key = "tour",
            .tint = {0.98, 0.62, 0.22},
            .icon = "tour",
            .title = tour.name.empty() ? "Tour" : i18n::named(tour.name),
            .line = "On the road",
            .value = weeks + "w",
            .short_ = weeks + " wk"};
}

PhoneActivity job(const store::Job& job) {
    std::string pay = "$" + short3(double(job.pay));
    return {.key = "job",
            .tint = {0.3, 0.75, 0.45},
            .icon = "cash",
            .title = job.name,
            .line = "Working now",
            .value = pay,
            .short_ = std::to_string(job.left) + " wk",
            .progress = double(job.done()) / std::max(1, job.weeks),
            .left = "week " + std::to_string(job.done()) + " of " + std::to_string(job.weeks),
            .right = pay + " a week"};
}

PhoneActivity tired(int64_t energy) {
    std::string left = std::to_string(energy) + "%";
    return {.key = "energy",
            .tint = ui::theme::color::bad,
            .icon = "energy",
            .title = "Low energy",
            .line = "Rest a week to recharge",
            .value = left,
            .short_ = left,
            .progress = double(energy) / 100,
            .left = "0",
            .right = "100"};
}

} // namespace

std::vector<PhoneActivity> activities(const store::Figures& figures, std::function<void()> openMusic) {
    constexpr int LOW = 25;
    std::vector<PhoneActivity> list;
    if (!figures.songs.empty()) list.push_back(music(figures, std::move(openMusic)));
    if (figures.tour) list.push_back(tour(*figures.tour));
    if (figures.job) list.push_back(job(*figures.job));
    if (figures.me.energy <= LOW) list.push_back(tired(figures.me.energy));
    return list;
}

std::vector<ui::iphone::Notification> notifications(const store::Figures& figures) {
    std::vector<ui::iphone::Notification> list;
    auto add = [&](const std::string& title, const std::string& text, const std::string& app) {
        if (ui::phone_prefs::notificationsShow(app)) list.push_back({title, text, app});
    };
    auto count = [&](const std::string& key) {
        auto found = figures.unread.find(key);
        if (found == figures.unread.end()) return false;
        const ui::phone_apps::PhoneApp& app = *ui::phone_apps::get(key);
        const auto& [number, what] = found->second;
        add(app.name, std::to_string(number) + " " + what + (number == 1 ? "" : "s"), app.notify);
        return true;
    };
    if (!count(about(Platform::X).scene) && figures.gained > 0)
        add("InstaGraph", i18n::english("+# {follower|followers} this week", short3(double(figures.gained))),
            about(Platform::INSTAGRAPH).id);
    for (const char* app : {"fakebook", "mail", "rizidi"}) count(app);
    return list;
}

} // namespace game::phone::home
