// Profiles of the friends network, the player's own with its editor, and the search for others.
#include "phone/social/profile.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/fb/app.h"
#include "ui/appkit.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/photo.h"
#include "ui/profile_editor.h"
#include "world/band/schema.h"

#include <algorithm>
#include <cmath>

namespace game::fb {

namespace profile = social::profile;

void App::openProfile(int64_t account) {
    push([=, this](Group& layer) { return drawProfile(layer, account); });
}

// The two buttons that follow from how the player knows somebody.
std::vector<look::Button> App::ties(const store::Account& account) {
    using enum store::Tie;
    auto say = [this](const char* text) { return [=, this] { toast(text); }; };
    if (account.id == 0)
        return {{"+ Add to story", true, [this] { openCompose(); }},
                {"Edit profile", false, [this] {
                     profile::SocialProfile stored = profile::get(db(), who(), Platform::FAKEBOOK);
                     editProfile(stored.name, stored.bio);
                 }}};
    bool person = account.kind == "person";
    if (account.relation == "friend")
        return {tie("Friends", false, account, UNFRIEND, "Unfriended " + account.name + "."),
                {"Message", true, say("You have no new messages.")}};
    if (account.relation == "request")
        return {tie("Confirm", true, account, CONFIRM, "You are now friends."),
                tie("Delete", false, account, DELETE_)};
    if (account.relation == "sent")
        return {tie("Cancel request", false, account, CANCEL), {"Message", true, say("Message sent.")}};
    if (!person && account.relation == "follow")
        return {tie("Following", false, account, UNFOLLOW, "Unfollowed."), {"Message", true, say("Message sent.")}};
    return {person ? tie("Add friend", true, account, ADD, "Friend request sent.")
                   : tie("Follow", true, account, FOLLOW, "You follow " + account.name + "."),
            {"Message", false, say("Message sent.")}};
}

bool App::drawProfile(Group& layer, int64_t id) {
    constexpr double FACE = 116, DETAIL = 36;
    auto account = store::account(db(), who(), id);
    if (!account) return false;
    store::FakebookCounts mine;
    if (id == 0) mine = store::profile(db(), who());
    double top = pageBar(layer, account->name);
    Ref<ScrollView> list = scroller(layer, top, bottom());
    Group& content = list->content();
    double width = list->width(), room = width - 2 * MARGIN, cover = std::floor(width * 0.42);

    Ref<Rect> ground = rect(content, 0, 0, width, cover, WHITE);
    Gradient tone = look::tone(id % 8 + 1);
    tone.toward = engine::Toward::RIGHT;
    Paint own = id == 0 ? photo::paint(profile::banner(Platform::FAKEBOOK, who())) : Paint{};
    ground->fill = own != Paint{} ? own : Paint(tone);
    double faceX = MARGIN + FACE / 2, faceY = cover + 6;
    Ref<Circle> ring = content.add<Circle>(FACE / 2 + 4);
    ring->x = faceX;
    ring->y = faceY;
    ring->fill = look::INK;
    people::avatar(content, faceX, faceY, FACE, faceOf(id, account->name));

    double y = faceY + FACE / 2 + 24;
    Ref<Label> called =
        label(content, "", MARGIN, y, {.font = font::black, .size = 26, .color = look::TEXT, .anchorY = 0.5});
    called->text = account->name;
    kit::shrink(called, room, 14);
    y += 22;
    if (std::string bio = id == 0 ? profile::bio(db(), who(), Platform::FAKEBOOK, "") : ""; !bio.empty()) {
        Ref<Label> text = label(content, "", MARGIN, y, {.size = 15, .color = look::TEXT, .width = room});
        text->text = bio;
        y += text->height() + 6;
    }
    std::string followers =
        i18n::english("# {follower|followers}", short3(double(id == 0 ? mine.followers : account->followers)));
    label(content,
          id == 0                     ? i18n::english("# {friend|friends}  ·  ", mine.friends) + followers
          : account->kind == "person" ? i18n::english("# mutual {friend|friends}", account->mutual)
                                      : followers,
          MARGIN, y + 8, {.size = 15, .color = look::MUTED, .anchorY = 0.5, .fit = room});
    y += 28;
    look::buttons(content, MARGIN, y, room, ties(*account));
    y = look::band(content, y + look::BUTTON + 14, width);

    look::heading(content, y, "Details");
    y += look::HEADING;
    auto detail = [&](const char* icon, const std::string& text) {
        if (text.empty()) return;
        icons::draw(content, icon, MARGIN + 11, y + DETAIL / 2, 20, look::MUTED);
        label(content, text, MARGIN + 34, y + DETAIL / 2,
              {.size = 15, .color = look::TEXT, .anchorY = 0.5, .fit = room - 34});
        y += DETAIL;
    };
    if (id == 0) {
        detail("music", band::schema::isBand(db(), who()) ? "Band" : "Musician");
        detail("fame", short3(double(mine.posts)) + (mine.posts == 1 ? " post on Fakebook" : " posts on Fakebook"));
    } else if (account->kind == "person") {
        detail("studio", "Works at " + i18n::tr(account->work));
        detail("home", "Lives in " + account->town);
        detail("artists", account->note);
    } else {
        detail("info", account->note.empty() ? "Page" : account->note);
        detail("fame", i18n::english("# {person follows|people follow} this", short3(double(account->followers))));
    }
    if (id == 0) y = friendsGrid(content, y, width);

    y = look::band(content, y + 10, width);
    look::heading(content, y, "Posts");
    y += look::HEADING;
    constexpr int POSTS = 15;
    std::vector<store::Post> posts = store::postsOf(db(), who(), id, POSTS);
    if (posts.empty())
        label(content, "No posts yet.", MARGIN, y + 8, {.size = 15, .color = look::MUTED});
    else
        feed(*list, look::band(content, y, width), std::move(posts));
    return true;
}

double App::friendsGrid(Group& content, double y, double width) {
    constexpr size_t SHOWN = 6;
    constexpr double GAP = 8, NAME = 30;
    std::vector<store::Account> friends = store::accounts(db(), who(), "friend", "person");
    look::heading(content, y, "Friends");
    y += look::HEADING;
    label(content, i18n::english("# {friend|friends}", friends.size()), MARGIN, y,
          {.size = 14, .color = look::MUTED, .anchorY = 0.5});
    y += 18;
    double each = (width - 2 * MARGIN - 2 * GAP) / 3;
    for (size_t i = 0; i < std::min(SHOWN, friends.size()); i++) {
        const store::Account& person = friends[i];
        if (i > 0 && i % 3 == 0) y += each + NAME;
        Ref<Group> tile = content.add<Group>();
        tile->x = MARGIN + double(i % 3) * (each + GAP);
        tile->y = y;
        Color tone = look::faceTone(person.id);
        rect(tile, 0, 0, each, each, WHITE, 10)->fill = Gradient{tone, {tone.r * 0.7, tone.g * 0.7, tone.b * 0.7}};
        faceOf(person.id, person.name).draw(*tile, each / 2, each / 2, 0.86 * each);
        Ref<Label> name =
            label(tile, "", 2, each + 14, {.font = font::semi, .size = 13, .color = look::TEXT, .anchorY = 0.5});
        name->text = person.name;
        kit::shrink(name, each - 4, 9, 0.5);
        kit::onTap(tile, [this, id = person.id] { openProfile(id); });
    }
    return friends.empty() ? y : y + each + NAME;
}

void App::editProfile(const std::string& stored, const std::string& bio) {
    profile_editor::Options options{.picture = profile::picture(Platform::FAKEBOOK, who()),
                                    .banner = profile::banner(Platform::FAKEBOOK, who()),
                                    .fallback = ui::avatar::photo(db(), who()),
                                    .bioMax = profile::bioMax(Platform::FAKEBOOK),
                                    .appName = "Fakebook",
                                    .accent = look::ACCENT,
                                    .title = "Edit profile",
                                    .name = stored,
                                    .bio = bio,
                                    .namePlaceholder = career::record(db(), who()).name,
                                    .nameLabel = "Name",
                                    .bioLabel = "Bio",
                                    .bannerLabel = "Cover photo"};
    options.onSave = [this](const std::string& written, const std::string& bio) {
        profile::set(db(), who(), Platform::FAKEBOOK, written, bio);
        name = store::account(db(), who(), 0)->name;
        render();
        toast("Profile saved.");
    };
    options.onClose = [this] { render(); };
    options.onReopen = [this](const profile_editor::Draft& draft) {
        render();
        editProfile(draft.name, draft.bio);
    };
    profile_editor::open(view(), options);
}

// ---- search

void App::openSearch() {
    auto query = std::make_shared<std::optional<std::string>>();
    push([=, this](Group& layer) { return drawSearch(layer, query); });
}

bool App::drawSearch(Group& layer, std::shared_ptr<std::optional<std::string>> asked) {
    constexpr double FACE = 50, ROW = 66, LEFT = 50;
    std::optional<std::string>& query = *asked;
    theme::ScreenRect screen = theme::screen();
    double top = pageBar(layer, "");
    Ref<engine::TextField> field =
        appkit::searchField(layer, screen.left + LEFT, screen.top + 5, screen.width - LEFT - MARGIN,
                            {.placeholder = "Search Fakebook",
                             .text = query.value_or(""),
                             .ground = look::PANEL,
                             .muted = look::MUTED,
                             .onSubmit = [this, asked](const std::string& text) {
                                 *asked = text;
                                 render();
                             }});
    std::vector<store::Account> found;
    if (query && !query->empty()) found = store::search(db(), who(), *query);
    scroller(layer, top, bottom(), [&](Group& content, double width) {
        if (!query || query->empty())
            return look::nothing(content, 0, width, "Search for friends, artists and pages.");
        if (found.empty()) return look::nothing(content, 0, width, "No results for \"" + *query + "\"");
        double y = 6;
        for (const store::Account& account : found) {
            Ref<Rect> area = rect(content, 0, y, width, ROW, look::INK);
            double left = MARGIN + FACE + 12, room = width - left - MARGIN;
            people::avatar(content, MARGIN + FACE / 2, y + ROW / 2, FACE, faceOf(account.id, account.name));
            Ref<Label> called = label(content, "", left, y + 24,
                                      {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5});
            called->text = account.name;
            kit::shrink(called, room, 10, 0.5);
            label(content,
                  account.relation == "friend" ? "Friend"
                  : account.kind != "person"   ? (account.note.empty() ? "Page" : account.note)
                                               : i18n::english("# mutual {friend|friends}", account.mutual),
                  left, y + 44, {.size = 14, .color = look::MUTED, .anchorY = 0.5, .fit = room});
            kit::onTap(area, [this, id = account.id] { openProfile(id); });
            y += ROW;
        }
        return y;
    });
    if (!query) {
        query = "";
        field->focus();
    }
    return true;
}

} // namespace game::fb
